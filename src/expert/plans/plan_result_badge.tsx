import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./plan_result_badge.module.css";

const stamps: Record<number, string> = { 1: "hong", 2: "hei", 3: "quxiao", 4: "zou" };

/** How a plan ended. From 10 on the status is a record: see `formatHitRecord`. */
export function PlanResultBadge({ status }: { status: number }) {
  if (status < 10) {
    const stamp = stamps[status];
    return stamp && <AppImage src={`assets/images/plan/status/plan_status_${stamp}.png`} width={36} />;
  }
  const record = formatHitRecord(String(status));
  return (
    record !== "" && (
      <span className={styles.record}>
        <AppImage src="assets/images/plan/status/plan_status_m_n.png" width={36} />
        <span className={styles.text}>{record}</span>
      </span>
    )
  );
}

/** How many of several plans hit: 31 is "3中1", 105 "10中5" and 1008 "10中8". */
export function formatHitRecord(code: string): string {
  const digits = /^(\d{1,2}?)(\d)$/.exec(code) ?? /^(\d\d)(\d\d)$/.exec(code);
  return digits ? `${digits[1]}中${Number(digits[2])}` : "";
}
