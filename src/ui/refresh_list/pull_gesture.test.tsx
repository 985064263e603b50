import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { expect, onTestFinished, test, vi } from "vitest";
import { PullRefreshController } from "./pull_refresh_controller.ts";
import { RefreshList } from "./refresh_list.tsx";

test("the header of a list that has just been left closes without it", async () => {
  // React takes its own time, as in the app.
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  onTestFinished(() => void Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true }));
  const refresher = new PullRefreshController({ onRefresh: () => {} });
  const place = document.body.appendChild(document.createElement("div"));
  const root = createRoot(place);
  onTestFinished(() => root.unmount());
  flushSync(() => root.render(<RefreshList refresher={refresher}>内容</RefreshList>)); // with its effects

  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  await refresher.refresh();
  const closing = new Promise<unknown>((resolve) => {
    const close = () => {
      const waiting = vi.getTimerCount(); // React hasn't told the list yet
      try {
        vi.runAllTimers();
        resolve(waiting);
      } catch (error) {
        resolve(error);
      }
    };
    new MutationObserver(close).observe(place, { childList: true });
  });
  root.render(null);
  expect(await closing).toBe(1);
});
