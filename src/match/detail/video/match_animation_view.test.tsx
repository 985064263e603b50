/*
 * Counts the pages opened for a relative address, one with another scheme and one that can't be
 * parsed.
 */
import { render } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { WebView } from "../../../platform/web_view.ts";
import { AnimationPage } from "./match_animation_view.tsx";

test.each([
  ["/animation", 1],
  ["javascript:alert(1)", 0],
  ["http://", 0],
])("of the address %j as many pages are shown: %i", (address, pages) => {
  // Replaced, so that nothing is really loaded.
  const open = vi.spyOn(WebView.prototype, "open").mockImplementation(() => {});
  render(<AnimationPage address={address} />);
  expect(open).toHaveBeenCalledTimes(pages);
});
