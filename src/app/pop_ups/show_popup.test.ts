import { afterEach, expect, test, vi } from "vitest";
import { AppRouter, type MainTabs } from "../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import type { PopUp } from "./pop_ups.ts";
import { showPopUp } from "./show_popup.tsx";

afterEach(() => AppRouter.use({ mainTabs: () => null }));

test("a picture that comes when the user has gone on to another tab doesn't open over it", async () => {
  startWithEmptyPages();
  let path = "/match";
  AppRouter.use({ mainTabs: () => ({ path }) as MainTabs });
  let arrive = () => {};
  const arriving = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  vi.stubGlobal(
    "Image",
    class {
      decode = () => arriving;
    },
  );
  const popUp: PopUp = {
    id: "1",
    kind: "image",
    page: "比赛",
    priority: 1,
    duration: 0,
    image: "/a.png",
    ratio: null,
    jump: "",
    needsLogin: false,
  };
  const showing = showPopUp([popUp]);
  path = "/mine";
  arrive();
  expect((await showing).isShown).toBe(false);
  expect(AppRouter.isMainPageFree).toBe(true);
});
