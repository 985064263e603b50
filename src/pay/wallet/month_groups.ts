import { formatDateWithToday } from "../../ui/format/date_text.ts";

interface MonthGroup<T> {
  /** As "yyyy-MM"; empty for records without a readable time. */
  month: string;
  records: readonly T[];
}

/** The newest month comes first; within a month the records keep their order. */
export function groupByMonth<T extends { createTime: string }>(records: readonly T[]): MonthGroup<T>[] {
  const monthOf = ({ createTime }: T) => formatDateWithToday(createTime, "yyyy-MM");
  const months = [...new Set(records.map(monthOf))].sort().reverse();
  return months.map((month) => ({ month, records: records.filter((record) => monthOf(record) === month) }));
}
