import { faCircleChevronRight } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import { ShrinkingText } from "../words/ShrinkingText";
import { type ChartPart, PieChart } from "./PieChart";
import styles from "./PieChartCard.module.css";
import { pieSlices } from "./pieSlices";

interface PieChartCardProps {
  parts: ChartPart[];
  title?: string;
  titleStyle?: CSSProperties;
  sliceStyle?: CSSProperties;
  legendStyle?: CSSProperties;
  background?: string;
  /** Opens the page that tells more. */
  onTap?: () => void;
  className?: string;
}

/** How a total splits into parts: a pie with a legend beside it. */
export function PieChartCard(props: PieChartCardProps) {
  const { parts, title, titleStyle, sliceStyle, legendStyle, background, onTap, className = "" } = props;
  return (
    <CardBox
      className={`${styles.card} ${className}`}
      radius={16}
      padding={16}
      background={background}
      shadowOpacity={onTap ? 0.05 : 0}
      onTap={onTap}
    >
      {title && (
        <div className={`${styles.title} ${onTap ? styles.leadsOn : ""}`} style={titleStyle}>
          <ShrinkingText lines={2}>{title}</ShrinkingText>
          {onTap && <Icon className={styles.more} icon={faCircleChevronRight} size={20} />}
        </div>
      )}
      <div className={styles.content}>
        <PieChart parts={parts} sliceStyle={sliceStyle} />
        {parts.length > 0 ? (
          <Legend parts={parts} style={legendStyle} />
        ) : (
          <EmptyLegend style={legendStyle} />
        )}
      </div>
    </CardBox>
  );
}

function Legend({ parts, style }: { parts: ChartPart[]; style?: CSSProperties | undefined }) {
  return (
    <ul className={styles.legend} style={style}>
      {pieSlices(parts)
        .filter((part) => part.value > 0)
        .map((part) => (
          <li key={part.color}>
            <span className={styles.square} style={{ background: part.color }} />
            <span className={styles.words}>
              <span className={styles.label} dir="auto">
                {part.label}
              </span>
              <span className={part.holdsValue ? styles.spoken : styles.value}>{part.valueText}</span>
            </span>
          </li>
        ))}
    </ul>
  );
}

function EmptyLegend({ style }: { style?: CSSProperties | undefined }) {
  return (
    <div className={`${styles.legend} ${styles.isEmpty}`} style={style} aria-hidden="true">
      {[1, 2, 3, 4, 5].map((row) => (
        <div key={row}>
          <span className={styles.square} />
          <span className={styles.bar} />
        </div>
      ))}
    </div>
  );
}
