import {
  anyAsText,
  decimal,
  type Infer,
  int,
  listOf,
  optional,
  record,
  rowsOf,
  type Schema,
  text,
  unread,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";

/** A change of the user's diamonds. */
export const GoldRecord = record({
  createTime: text,
  /** The balance after it. */
  goldAfter: anyAsText,
  goldChange: anyAsText,
  /** 2 for what came in, -1 for what went out. */
  goldSign: int,
  id: text,
  /** What it was, such as the thing that was bought. */
  memo: text,
  status: anyAsText,
  type: unread(int),
  userId: unread(text),
  payType: text,
  /** The number of the transaction. */
  goldId: text,
});
export type GoldRecord = Infer<typeof GoldRecord>;

/** A change of the user's 紫钻. */
const PointsRecord = record({
  createTime: text,
  expireTime: unread(text),
  message: text,
  otherId: unread(text),
  points: decimal,
  /** 1 for what came in, -1 for what went out. */
  sign: int,
  type: unread(int),
  userId: unread(text),
});

export const recordPageSize = 20;

const pageCall = (page: number) => ({ data: { userId: Session.userId }, page, pageSize: recordPageSize });

const postGoldRecords = (page: number, rows: Schema<GoldRecord[]>) =>
  AppNetwork.post("/user/usr-do/gold/list", { model: record({ rows }), data: pageCall(page) });

export const fetchGoldRecords = (page: number) => postGoldRecords(page, rowsOf(GoldRecord));

/** The newest ones, without a gap: where one can't be read there are none, since what lies behind it would look newer. */
export const fetchLatestGoldRecords = () => postGoldRecords(1, listOf(GoldRecord));

export const fetchGoldRecordDetail = (id: string) =>
  AppNetwork.post("/user/usr-do/gold/detailInfo", {
    model: optional(GoldRecord),
    data: { goldId: id, userId: Session.userId },
  });

export const fetchPointsRecords = (page: number) =>
  AppNetwork.post("/activity/app-point/detailList", {
    model: record({ rows: rowsOf(PointsRecord) }),
    data: pageCall(page),
  });
