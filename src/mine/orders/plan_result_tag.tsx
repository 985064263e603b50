/*
 * Shows how a plan ended as a small coloured tag. A status of one digit is looked up in a table;
 * anything else goes to `formatHitRecord`, and an empty result means no tag.
 */
import { formatHitRecord } from "../../expert/plans/plan_result_badge.tsx";
import styles from "./order_card.module.css";

interface Look {
  text: string;
  colour: string;
}

const red = "#f44336";
const hit = (text: string): Look => ({ text, colour: "var(--brand)" });
const drawn = (text: string): Look => ({ text, colour: "var(--blue)" });

/** How a plan has ended, by its status; 0 has not begun. */
const looks: readonly (Look | null)[] = [
  null,
  hit("红"),
  { text: "黑", colour: "var(--text_hint)" },
  drawn("取"),
  drawn("走"),
  hit("2中1"),
  hit("3中1"),
  hit("3中2"),
];

function lookOf(status: string): Look | null {
  if (/^\d$/.test(status)) {
    const look = looks[Number(status)];
    // Undefined is a digit beyond the table, such as 8, and falls back to "红". Null, for 0, is a
    // real entry and passes through.
    return look === undefined ? { text: "红", colour: red } : look;
  }
  const text = formatHitRecord(status);
  return text === "" ? null : { text, colour: red };
}

export function PlanResultTag({ status }: { status: string }) {
  const look = lookOf(status);
  return (
    look && (
      <span className={styles.result} style={{ background: look.colour }}>
        {look.text}
      </span>
    )
  );
}
