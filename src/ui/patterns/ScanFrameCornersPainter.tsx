import styles from "./ScanFrameCornersPainter.module.css";

interface ScanFrameCornersPainterProps {
  /** Size of the window that the code is held into. */
  width: number;
  height: number;
}

/** Over a camera picture: dims it but for a window, where a red line sweeps down and up while scanning runs. */
export function ScanFrameCornersPainter({ width, height }: ScanFrameCornersPainterProps) {
  return (
    <div className={styles.shade} aria-hidden="true">
      <div className={styles.window} style={{ width, height }}>
        <svg width={width} height={height} className={styles.corners} aria-hidden="true">
          <path
            d={`M20 0H0V20M${width - 20} 0H${width}V20M20 ${height}H0v-20M${width - 20} ${height}H${width}v-20`}
          />
        </svg>
        <div className={styles.sweep} />
      </div>
    </div>
  );
}
