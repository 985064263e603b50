/*
 * Mounts two lists, packs and articles, in one expert home and records which of them ask for data,
 * and when. Both share the module's online switch and one array of loads, so each expectation
 * builds on the steps before it and their order matters. The rows are counted at the end, to show
 * that what was loaded goes away with the user.
 */
import { act, render } from "@testing-library/react";
import { expect, test } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { BoughtContent } from "../plans/bought_content.ts";
import { ExpertHomeController } from "./expert_home_controller.ts";
import { ExpertHomeTab } from "./expert_home_tabs.ts";
import { useHomeList } from "./use_home_list.ts";

/**
 * Read by the fetch when it runs, so flipping it changes how the next load ends without rendering
 * again.
 */
let isOnline = true;

interface ListProps {
  home: ExpertHomeController;
  tab: ExpertHomeTab;
  onLoad: (tab: ExpertHomeTab) => void;
}

function List({ home, tab, onLoad }: ListProps) {
  const fetch = async () => {
    // Told before the outcome is known, so a load that fails is recorded as well.
    onLoad(tab);
    return isOnline ? ApiResponse.of([1]) : unreachable;
  };
  // The count is all that a list renders: "11" is one row in each of the two.
  return useHomeList(home, fetch, { tab, rowKey: (row) => row, pageSize: 2 }).rows.length;
}

test("after a purchase, or with the network, lists come anew; those that aren't seen wait until the user comes to them", async () => {
  fakeBackend({ "/user/app-user-home/userInfo": () => accept({ packCnt: 1, isArticle: 1 }) });
  const home = openController(new ExpertHomeController({ expertId: "7" }));
  await act(async () => {});
  const { packs, articles } = ExpertHomeTab;
  const loads: ExpertHomeTab[] = [];
  const view = render(
    [packs, articles].map((tab) => (
      <List key={tab} home={home} tab={tab} onLoad={(loaded) => loads.push(loaded)} />
    )),
  );
  await act(async () => home.reload());
  expect(loads).toEqual([packs, articles]);
  BoughtContent.purchases.emit();
  await act(async () => home.reload());
  expect(loads).toEqual([packs, articles, packs]);
  // Articles went old unseen and load at the first visit. The two moves after it add nothing,
  // because neither list is old any more.
  for (const index of [1, 0, 1]) await act(async () => home.tabs.controller.select(index));
  expect(loads).toEqual([packs, articles, packs, articles]);

  isOnline = false;
  await act(async () => home.reloads.emit());
  isOnline = true;
  // Emptied in place, since the lists push into this same array; what follows is what the
  // network's return has caused.
  loads.length = 0;
  await act(async () => Connectivity.changes.emit(true));
  expect(loads).toEqual([articles]);

  // What the lists say is the user's: the next one sees nothing of it.
  expect(view.container.textContent).toBe("11");
  // Offline, so that a new load can't fill the lists again and hide that they were emptied.
  isOnline = false;
  await act(async () => enterAs("8"));
  expect(view.container.textContent).toBe("00");
  await act(async () => view.unmount());
});
