import { expect, test, vi } from "vitest";
import { slowBackend } from "../core/testing/fake_backend.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { NewsDetailController } from "./news_detail_controller.ts";

test("below a video stands what the editors name, until the backend has chosen", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const page = openController(new NewsDetailController({ id: 7 }, true));
  const shown = () => page.related.map(({ id }) => id);
  await answer("info", { id: 7, list: [{ id: 8 }, { id: "nine" }] });
  expect(shown()).toEqual([8]);
  await answer("recommendList", [{ id: 10 }, { id: 11 }]);
  expect(shown()).toEqual([10, 11]);
});
