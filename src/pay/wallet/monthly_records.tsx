import type { ReactNode } from "react";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import type { LoadedPages } from "../../ui/page_states/loaded_pages.ts";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { groupByMonth } from "./month_groups.ts";
import styles from "./monthly_records.module.css";

interface MonthlyRecordsProps<T> {
  of: LoadedPages<T>;
  emptyText: string;
  children: (record: T) => ReactNode;
}

/** What came in and went out, month by month. */
export const MonthlyRecords = <T extends { createTime: string }>({
  of: loaded,
  emptyText,
  children,
}: MonthlyRecordsProps<T>) => (
  <CurrentPart of={[loaded]} isLive={false}>
    <PageStateView
      state={loaded.state}
      emptyText={emptyText}
      refresher={loaded.refresher}
      onRetry={() => loaded.startOver()}
    >
      {groupByMonth(loaded.rows).map(({ month, records }) => (
        <section key={month} className={styles.month}>
          <h2>{month}</h2>
          <ul>
            {records.map((record) => (
              <li key={loaded.rowKey(record)}>{children(record)}</li>
            ))}
          </ul>
        </section>
      ))}
    </PageStateView>
  </CurrentPart>
);

/** Whether something came in or went out; empty when nobody knows. */
export type Sign = "+" | "-" | "";

interface RecordRowProps {
  title: string;
  time: string;
  sign: Sign;
  amount: string;
  /** Stands below the amount. */
  note?: string;
  onTap?: () => void;
}

export function RecordRow({ title, time, sign, amount, note, onTap }: RecordRowProps) {
  const content = (
    <>
      <span className={styles.what}>
        {title}
        <small>{time}</small>
      </span>
      <span className={styles.amount} data-sign={sign}>
        {sign}
        {amount}
        {note && <small>{note}</small>}
      </span>
    </>
  );
  if (!onTap) return <div className={styles.row}>{content}</div>;
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {content}
    </button>
  );
}
