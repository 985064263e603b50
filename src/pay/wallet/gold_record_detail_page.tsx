import { ApiResponse } from "../../core/net/api_response.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { useLoaded } from "../../ui/page_states/use_loaded.ts";
import { formatAmount } from "../pay_types.ts";
import styles from "./gold_record_detail_page.module.css";
import { fetchGoldRecordDetail, type GoldRecord } from "./wallet_records.ts";

/** Shows the record that the list had until the backend has told more of it. */
export function GoldRecordDetailPage(given: GoldRecord) {
  const detail = useLoaded(async () =>
    given.id === "" ? ApiResponse.of(given) : fetchGoldRecordDetail(given.id),
  );
  const record = detail.data ?? given;
  if (record.createTime === "") {
    // A link has only named it.
    return (
      <PlainPage title="订单详情" scrolls={false}>
        <PageStateView
          state={detail.state === "success" ? "empty" : detail.state}
          emptyText="没有找到这笔订单"
          onRetry={() => detail.startOver()}
        >
          {null}
        </PageStateView>
      </PlainPage>
    );
  }
  const lines = [
    ["当前状态", "成功"],
    ["交易种类", record.memo],
    ["交易时间", record.createTime],
    ["支付方式", record.payType],
    ["交易单号", record.goldId],
    ["余额", record.goldAfter],
  ];
  return (
    <PlainPage title="订单详情" background="var(--surface)" className={styles.page}>
      <p className={styles.memo}>{record.memo}</p>
      <p className={styles.amount}>
        {record.goldSign === 2 && "+"}
        {formatAmount(record.goldChange)}
        <small>钻</small>
      </p>
      <dl className={styles.lines}>
        {lines.map(([name, value]) => (
          <div key={name}>
            <dt>{name}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </PlainPage>
  );
}
