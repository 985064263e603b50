/*
 * Checks which term and price a pack's card shows, from the pack's JSON to the rendered text.
 */
import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import { OfferBody } from "./offer_body.tsx";

const month = { day2: 30, price2: 66, priceOld2: 99 };

// The struck former price follows the current one without a space. With no term at all, only the
// label 套餐 is left.
test.each([
  [{ day1: 7, price1: 20, ...month }, "66钻/30天99钻/30天"], // as its page offers it
  [{ day1: 7, price1: 20, ...month, defaultPrice: 1 }, "20钻/7天"],
  [month, "66钻/30天99钻/30天"],
  [{ day1: 7, points: 1, points1: 880 }, "880紫钻/7天"],
  [{}, ""],
])("the card of a pack with %j says what it costs: %s", (json, price) => {
  const pack = ExpertPackModel.fromJson({ id: 3, ...json });
  const { container } = render(<OfferBody offer={{ kind: "pack", pack }} />);
  expect(container.textContent).toBe(`套餐${price}`);
});
