import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { useLoadedPages } from "../../ui/page_states/use_loaded.ts";
import { MonthlyRecords, RecordRow, type Sign } from "./monthly_records.tsx";
import { openGoldRecord } from "./open_gold_record.ts";
import { fetchGoldRecords, recordPageSize } from "./wallet_records.ts";

const signs: Record<number, Sign> = { 2: "+", [-1]: "-" };

/** What users have recharged and spent. */
export function AccountDetailPage() {
  const records = useLoadedPages(fetchGoldRecords, {
    rowKey: (record) => record.id || JSON.stringify(record),
    pageSize: recordPageSize,
  });
  return (
    <PlainPage title="账户明细" scrolls={false}>
      <MonthlyRecords of={records} emptyText="没有充值/消费记录">
        {(record) => (
          <RecordRow
            title={record.memo}
            time={record.createTime}
            sign={signs[record.goldSign] ?? ""}
            amount={record.goldChange}
            note={record.goldAfter && `余额${record.goldAfter}`}
            onTap={() => openGoldRecord(record)}
          />
        )}
      </MonthlyRecords>
    </PlainPage>
  );
}
