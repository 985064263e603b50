/*
 * Checks that a member's value is turned back into the enumeration's name and the member's key,
 * for text and number values.
 */
import { expect, test } from "vitest";
import { enumText } from "./enum_text.ts";

test("names the enumeration and the member, whatever the member stands for", () => {
  const LoadingState = { loading: "loading", empty: "empty" } as const;
  const OrderType = { plan: 2, pack: 3 } as const;
  expect(enumText({ LoadingState }, LoadingState.empty)).toBe("LoadingState.empty");
  expect(enumText({ OrderType }, 3)).toBe("OrderType.pack");
});
