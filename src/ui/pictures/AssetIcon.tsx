import type { CSSProperties } from "react";
import styles from "./AssetIcon.module.css";
import { isSvgPath } from "./imagePaths";

interface AssetIconProps {
  /** A file that comes with the app, such as "images/icon_svg/stopwatch.svg". */
  path: string;
  size: number;
  /** Paints the whole picture in this colour. */
  color?: string;
  className?: string;
}

/**
 * A picture that comes with the app, fitted into a square. A drawing shows itself as `<symbol id="art">`,
 * so that it can use the colours of the theme: fill="var(--primary)".
 */
export function AssetIcon({ path, size, color, className = "" }: AssetIconProps) {
  const address = `/${path}`;
  if (color) {
    const style = { inlineSize: size, blockSize: size, background: color, "--shape": `url("${address}")` };
    return <span className={`${styles.tinted} ${className}`} style={style as CSSProperties} />;
  }
  if (!isSvgPath(path)) {
    return (
      <img className={`${styles.raster} ${className}`} src={address} width={size} height={size} alt="" />
    );
  }
  return (
    <svg className={`${styles.drawing} ${className}`} width={size} height={size} aria-hidden="true">
      <use href={`${address}#art`} />
    </svg>
  );
}
