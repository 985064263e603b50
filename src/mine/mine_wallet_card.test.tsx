import { render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { Container } from "../kit/container.ts";
import { MineWalletCard } from "./mine_wallet_card.tsx";

test("amounts are short: no zeros at the end, and many points in units of ten thousand", () => {
  const users = Container.put(UserService, new UserService());
  const seen = (paoGold: number, points: number) => {
    users.user = UserInfoModel.create({ id: "7", paoGold, points });
    const { unmount } = render(<MineWalletCard />);
    const texts = ["余额", "紫钻"].map(
      (name) => screen.getByRole("button", { name: RegExp(name) }).textContent,
    );
    unmount();
    return texts;
  };
  expect(seen(12.5, 10_000)).toEqual(["12.5余额", "10000紫钻"]);
  expect(seen(0, 30_000)).toEqual(["0余额", "3万紫钻"]);
  expect(seen(0, 12_345)).toEqual(["0余额", "1.23万紫钻"]);
});
