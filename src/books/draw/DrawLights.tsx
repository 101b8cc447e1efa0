import styles from "./DrawLights.module.css";

/** Two wheels of light and a glow, which come up one after the other behind the card that was drawn. */
export function DrawLights({ size }: { size: number }) {
  return (
    <div className={styles.lights} style={{ inlineSize: size, blockSize: size }} aria-hidden="true">
      <img className={styles.wheel} src="/images/light.svg" alt="" />
      <img className={styles.wheel} src="/images/light_2.svg" alt="" />
      <span className={styles.glow} />
      <span className={styles.ripple} />
    </div>
  );
}
