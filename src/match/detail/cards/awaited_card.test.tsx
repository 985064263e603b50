/*
 * Takes a card through a lost answer and a second request: the first fetch fails, a click on the
 * retry text starts another, and the content then appears. Exactly two fetches prove that the
 * click alone caused the repeat.
 */
import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { ApiResponse } from "../../../core/net/api_response.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { AwaitedCard } from "./awaited_card.tsx";

test("a card whose answer got lost says so, and comes when it is asked for again", async () => {
  // The one-time failure is used up by the first call; later calls fall back to the successful
  // answer.
  const fetch = vi
    .fn(async () => ApiResponse.of("numbers"))
    .mockResolvedValueOnce(ApiResponse.failed(500, ""));
  // A function, so that each redraw reads the current `loaded.data`, not the value from the first
  // render.
  const draw = () => (
    <AwaitedCard of={loaded} height={100}>
      {loaded.data}
    </AwaitedCard>
  );
  // `rerender` is declared only on the next statement. That works because the callback first runs
  // after `load()`, by when it is set.
  const loaded: Loaded<string> = new Loaded(fetch, () => rerender(draw()));
  const { rerender } = render(draw());
  void loaded.load();
  fireEvent.click(await screen.findByText("加载失败，点击重试"));
  await screen.findByText("numbers");
  expect(fetch).toHaveBeenCalledTimes(2);
});
