import styles from "./CardBack.module.css";

/** The side that all cards of the draw have in common. */
export function CardBack() {
  return (
    <svg className={styles.back} viewBox="0 0 200 300" preserveAspectRatio="none" aria-hidden="true">
      <use href="/images/verolind_card_back.svg#art" />
    </svg>
  );
}
