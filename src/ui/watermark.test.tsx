/*
 * Renders the watermark once and feeds it ids through the session's change signal: up to six
 * characters draw nothing, and seven lose the first.
 */
import { act, render } from "@testing-library/react";
import { expect, test } from "vitest";
import { Session } from "../core/session.ts";
import { UserWatermark } from "./watermark.tsx";

test("the watermark shows the last six characters of a longer id", () => {
  const { container } = render(<UserWatermark />);
  for (const [userId, shown] of [
    ["", ""],
    ["123456", ""],
    ["1234567", "234567"],
  ] as const) {
    act(() => {
      Session.userId = userId;
      Session.changes.emit();
    });
    expect(container.textContent).toBe(shown);
  }
  Session.userId = "";
});
