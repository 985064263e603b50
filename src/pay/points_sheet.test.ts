import { beforeEach, expect, test, vi } from "vitest";
import { Session } from "../core/session.ts";
import { accept, fakeBackend, refuse, unreachable } from "../core/testing/fake_backend.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { UserInfoModel } from "../user/account/user_models.ts";
import { PurpleDiamondPayController } from "./points_sheet.tsx";

const orderPath = "/activity/app-point/order";
const finish = vi.fn();
let points: number;
let replies: Parameters<typeof fakeBackend>[0];
let calls: ReturnType<typeof fakeBackend>;

beforeEach(() => {
  finish.mockReset();
  points = 100;
  replies = {
    "/user/usr-do/userInfo": () => accept(UserInfoModel.create({ id: "7", points })),
    [orderPath]: () => accept(),
  };
  calls = fakeBackend(replies);
  Session.token = "t";
});

async function openSheet() {
  const goods = { goodId: 12, points: 60, type: 2, goodType: 2 };
  const sheet = openController(new PurpleDiamondPayController(goods, finish));
  await vi.waitFor(() => expect(sheet.balance).toBe(points));
  return sheet;
}

const orders = () => calls.filter(([path]) => path === orderPath).map(([, data]) => data);

test("two taps make one order", async () => {
  const sheet = await openSheet();
  await Promise.all([sheet.confirm(), sheet.confirm()]);
  expect(orders()).toEqual([{ goodId: 12, points: 60, type: 2, goodType: 2 }]);
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
});

test("an order whose reply is lost is looked for before another is made", async () => {
  replies[orderPath] = () => {
    points -= 60;
    replies["/user/usr-do/userInfo"] = () => unreachable;
    return unreachable;
  };
  const sheet = await openSheet();
  const readPoints = replies["/user/usr-do/userInfo"]!;
  await sheet.confirm();
  await sheet.confirm();
  expect([orders().length, finish.mock.calls.length]).toEqual([1, 0]);
  replies["/user/usr-do/userInfo"] = readPoints;
  await sheet.confirm();
  expect([orders().length, finish.mock.calls]).toEqual([1, [["success"]]]);
});

test("a refusal leaves the sheet open for another try", async () => {
  replies[orderPath] = () => refuse("紫钻余额不足");
  const sheet = await openSheet();
  await sheet.confirm();
  await sheet.confirm();
  expect([orders().length, finish.mock.calls.length]).toEqual([2, 0]);
});
