import {
  anyAsDecimal,
  anyAsInt,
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
import { toCents } from "../amounts.ts";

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

const postGoldRecords = <T>(page: number, rows: Schema<T[]>, showToast = true) =>
  AppNetwork.post("/user/usr-do/gold/list", { model: record({ rows }), data: pageCall(page), showToast });

const postPointsRecords = <T>(page: number, rows: Schema<T[]>, showToast = true) =>
  AppNetwork.post("/activity/app-point/detailList", {
    model: record({ rows }),
    data: pageCall(page),
    showToast,
  });

export const fetchGoldRecords = (page: number) => postGoldRecords(page, rowsOf(GoldRecord));
export const fetchPointsRecords = (page: number) => postPointsRecords(page, rowsOf(PointsRecord));

/** As much of a record as tells what has become of a payment. */
export interface Movement {
  id: string;
  /** In cents, below 0 for what went out. */
  change: number;
}

// There is none that can't be read.
const GoldMovement = record({ id: anyAsText, goldSign: anyAsInt, goldChange: anyAsDecimal });
const PointsMovement = record({
  createTime: anyAsText,
  message: anyAsText,
  sign: anyAsInt,
  points: anyAsDecimal,
});

const goldDirections: Record<number, number> = { 2: 1, [-1]: -1 };

async function fetchMovements(page: number, inPoints: boolean): Promise<Movement[] | null> {
  if (inPoints) {
    const { data } = await postPointsRecords(page, listOf(PointsMovement), false);
    const rows = data?.rows.map((row) => ({
      id: JSON.stringify(row), // they have none: what stands in one tells it from the next
      change: row.sign * toCents(row.points),
    }));
    return rows ?? null;
  }
  const { data } = await postGoldRecords(page, listOf(GoldMovement), false);
  const rows = data?.rows.map(({ id, goldSign, goldChange }) => ({
    id,
    change: (goldDirections[goldSign] ?? 0) * toCents(goldChange),
  }));
  return rows ?? null;
}

/** The id of the newest record, empty when there is none yet; null when nobody could look. */
export async function fetchNewestRecordId({ inPoints = false } = {}): Promise<string | null> {
  const rows = await fetchMovements(1, inPoints);
  return rows && (rows[0]?.id ?? "");
}

/** Nobody's diamonds move more often than that while a payment is open. */
const mostPages = 10;

/** Stands before the first record of all. */
const beginning: Movement = { id: "", change: 0 };

/** The record with this id and what has moved since, the oldest first; null when nobody could look. */
export async function fetchMovementsSince(id: string, inPoints: boolean): Promise<Movement[] | null> {
  const moves = new Map<string, Movement>(); // a new record moves others to the next page, where they come once more
  for (let page = 1; page <= mostPages && !moves.has(id); page++) {
    const rows = await fetchMovements(page, inPoints);
    if (!rows) return null;
    for (const row of rows.length < recordPageSize ? [...rows, beginning] : rows) moves.set(row.id, row);
    if (rows.length < recordPageSize) break;
  }
  return [...moves.values()].reverse();
}

export const fetchGoldRecordDetail = (id: string) =>
  AppNetwork.post("/user/usr-do/gold/detailInfo", {
    model: optional(GoldRecord),
    data: { goldId: id, userId: Session.userId },
  });
