import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { MonthlyRecords, RecordRow } from "./monthly_records.tsx";
import { PointsRecordController } from "./record_controllers.ts";

const signs = new Map([
  [1, "+"],
  [-1, "-"],
] as const);

/** What users have earned and spent of their 紫钻. */
export function PurpleDiamondDetailPage() {
  const { records } = useController(PointsRecordController, () => new PointsRecordController());
  return (
    <PlainPage title="紫钻明细" scrolls={false}>
      <MonthlyRecords of={records} emptyText="没有记录">
        {({ message, createTime, sign, points }) => (
          <RecordRow
            title={message}
            time={createTime}
            sign={signs.get(sign as 1) ?? ""}
            amount={String(points)}
          />
        )}
      </MonthlyRecords>
    </PlainPage>
  );
}
