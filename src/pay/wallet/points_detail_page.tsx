import { isSameRecord } from "../../core/json/json_text.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { useLoadedPages } from "../../ui/page_states/use_loaded.ts";
import { MonthlyRecords, RecordRow, type Sign } from "./monthly_records.tsx";
import { fetchPointsRecords, recordPageSize } from "./wallet_records.ts";

const signs: Record<number, Sign> = { 1: "+", [-1]: "-" };

/** They have no ids. Equal ones, such as two rewards of one second, are told apart by their number. */
async function fetchNumberedRecords(page: number) {
  const reply = await fetchPointsRecords(page);
  if (!reply.success) return reply;
  const rows = reply.data.rows.map((record, index, all) => ({
    ...record,
    number: all.slice(0, index).filter((other) => isSameRecord(other, record)).length,
  }));
  return { ...reply, data: { rows } };
}

/** What users have earned and spent of their 紫钻. */
export function PurpleDiamondDetailPage() {
  const records = useLoadedPages(fetchNumberedRecords, {
    rowKey: (record) => JSON.stringify(record),
    pageSize: recordPageSize,
  });
  return (
    <PlainPage title="紫钻明细" scrolls={false}>
      <MonthlyRecords of={records} emptyText="没有记录">
        {({ message, createTime, sign, points }) => (
          <RecordRow title={message} time={createTime} sign={signs[sign] ?? ""} amount={String(points)} />
        )}
      </MonthlyRecords>
    </PlainPage>
  );
}
