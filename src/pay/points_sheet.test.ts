import { expect, test, vi } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { accept, fakeBackend, refuse, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { PurpleDiamondPayController } from "./points_sheet.tsx";

/** A user with 100 points pays 30; every order is answered by the next of `replies`. */
async function openSheet(...replies: { pays: boolean; reply: typeof unreachable }[]) {
  let points: number | null = 100;
  const users = Container.put(UserService, new UserService());
  vi.spyOn(users, "loadUserInfo").mockImplementation(async () =>
    points === null ? null : UserInfoModel.create({ points }),
  );
  const calls = fakeBackend({
    "/activity/app-point/order": () => {
      const { pays, reply } = replies.shift()!;
      if (pays) points! -= 30;
      return reply;
    },
  });
  const finish = vi.fn();
  const sheet = openController(new PurpleDiamondPayController({ goodId: 7, points: 30 }, finish));
  await Promise.resolve();
  const setReachable = (isReachable: boolean) => {
    points = isReachable ? 70 : null;
  };
  return { sheet, finish, calls, setReachable };
}

test("a refused order can be tried again", async () => {
  const { sheet, finish, calls } = await openSheet(
    { pays: false, reply: refuse("紫钻余额不足") },
    { pays: true, reply: accept() as typeof unreachable },
  );
  await sheet.confirm();
  expect(finish).not.toHaveBeenCalled();
  await sheet.confirm();
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
  expect(calls[0]).toEqual(["/activity/app-point/order", { goodId: 7, points: 30, type: 1 }]);
});

test("an order whose reply was lost isn't made twice", async () => {
  const { sheet, finish, calls, setReachable } = await openSheet({ pays: true, reply: unreachable });
  const { loadUserInfo } = Container.find(UserService);
  vi.mocked(loadUserInfo).mockResolvedValueOnce(null); // the network is still away
  await sheet.confirm();
  expect(finish).not.toHaveBeenCalled();
  setReachable(true);
  await sheet.confirm();
  expect(finish).toHaveBeenCalledExactlyOnceWith("success");
  expect(calls).toHaveLength(1);
});

test("two taps make one order", async () => {
  const { sheet, finish, calls } = await openSheet({ pays: true, reply: accept() as typeof unreachable });
  await Promise.all([sheet.confirm(), sheet.confirm()]);
  expect([calls.length, finish.mock.calls]).toEqual([1, [["success"]]]);
});
