/*
 * Fetches one page of orders, from one address for diamonds and another for 紫钻. Both parse the
 * same order model, but the second wraps its rows in a record.
 */
import { record, rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { MyOrderEntity, type OrderType, orderKinds } from "./order_models.ts";

/**
 * The controllers give these sizes to `LoadedPages` too, so request and paging agree.
 */
export const orderPageSize = 50;
export const pointsOrderPageSize = 20;

/**
 * "plan" gives `{ type: 1 }`; "all" leaves the filter out instead of sending its code 0.
 */
const filterOf = (type: OrderType) => (type === "all" ? {} : { type: orderKinds[type].code });

export const fetchMyOrders = (page: number, type: OrderType) =>
  AppNetwork.post("/user/usr-do/orderList", {
    model: rowsOf(MyOrderEntity),
    data: { data: { userId: Session.userId, ...filterOf(type) }, page, pageSize: orderPageSize },
    encrypted: false,
  });

/** What was paid with 紫钻. */
export const fetchPointsOrders = (page: number, type: OrderType) =>
  AppNetwork.post("/activity/app-point/orderList", {
    model: record({ rows: rowsOf(MyOrderEntity) }),
    data: { page, pageSize: pointsOrderPageSize, ...(type !== "all" && { data: filterOf(type) }) },
    encrypted: false,
  });
