/*
 * Renders the wallet card in different states of the user service and compares the texts of its
 * buttons, in which the amount stands before the name.
 */
import { render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { CouponModel } from "../account/coupons/coupon_models.ts";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { MineWalletCard } from "./mine_wallet_card.tsx";

/**
 * The name is matched as a part, since the button's full name also has the amount. Unmounting
 * matters: getByRole throws when a second card leaves two buttons that match.
 */
const seen = (...names: string[]) => {
  const { unmount } = render(<MineWalletCard />);
  const texts = names.map((name) => screen.getByRole("button", { name: RegExp(name) }).textContent);
  unmount();
  return texts;
};

test("what a member has is not known before the server has said it", () => {
  const users = Container.put(UserService, new UserService());
  expect(seen("余额", "优惠券")).toEqual(["0余额", "0优惠券"]);
  Session.token = "t";
  // This is the list of used and expired coupons. It says nothing about those still to be used, so
  // the dashes stay.
  users.coupons[0].setData([CouponModel.create()]);
  expect(seen("余额", "优惠券")).toEqual(["--余额", "--优惠券"]);
  users.coupons[1].setData([]);
  expect(seen("优惠券")).toEqual(["0优惠券"]);
});

test("amounts are short: no zeros at the end, and many points in units of ten thousand", () => {
  const users = Container.put(UserService, new UserService());
  const amounts = (paoGold: number, points: number) => {
    users.user = UserInfoModel.create({ id: "7", paoGold, points });
    return seen("余额", "紫钻");
  };
  // Exactly 10,000 is still written out. Above it the unit changes: 12,345 / 10,000 = 1.2345,
  // shown as 1.23万.
  expect(amounts(12.5, 10_000)).toEqual(["12.5余额", "10000紫钻"]);
  expect(amounts(0, 30_000)).toEqual(["0余额", "3万紫钻"]);
  expect(amounts(0, 12_345)).toEqual(["0余额", "1.23万紫钻"]);
});
