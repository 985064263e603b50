import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { GoodsByLabel } from "./goods_models.ts";
import { LiveGoodsItemView } from "./live_goods_item_view.tsx";

const terms = { day1: 7, price1: 45, day2: 30, price2: 12.5, day3: 90, price3: 300 };

test.each([
  ["its first price", { ...terms }, "45/7天1"],
  ["the backend's choice", { ...terms, defaultPrice: 3 }, "300/90天1"],
  ["what the user has", { ...terms, open: 1 }, "已购买1"],
])("a pack shows %s", (_, pack, text) => {
  const goods = GoodsByLabel.fromJson({ 套餐: [{ goodsType: 2, num: 1, pack }] });
  const { container } = render(<LiveGoodsItemView item={goods.get("套餐")![0]!} />);
  expect(container.textContent).toBe(text);
});

test("goods that can't be read or are of an unknown kind take no place, and the others stay", () => {
  const goods = GoodsByLabel.fromJson({
    全部: [
      { id: 1, goodsType: 1, plan: { planId: "a" } },
      { id: 2, goodsType: 9 },
      { id: 3, goodsType: 1, top: 1, plan: { planTitle: "一球定胜负" } },
    ],
  });
  const { container } = render(
    goods.get("全部")!.map((item) => <LiveGoodsItemView key={item.id} item={item} />),
  );
  expect(container.childElementCount).toBe(1);
  expect(container.textContent).toMatch(/一球定胜负.*置顶/);
});
