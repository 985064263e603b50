/*
 * Checks when the football controller asks the backend and which period the basketball controller
 * shows. The clock is fake and the answers come from the test itself, so each step moves time,
 * answers a call or makes a choice, and then looks at what followed.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { Container } from "../../../kit/container.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { MatchHeadModel } from "../../../live/room/match_head.ts";
import { MatchFollowService } from "../../list/match_follow_service.ts";
import { MatchDetailController } from "../match_detail_controller.ts";
import { BasketballLiveController } from "./basketball_live_controller.ts";
import { FootballLiveController } from "./football_live_controller.ts";

let { calls, answer } = slowBackend();

beforeEach(() => {
  vi.useFakeTimers({ now: new Date("2026-03-07T12:00:00+08:00") });
  ({ calls, answer } = slowBackend());
  Container.put(MatchFollowService, new MatchFollowService());
});

/**
 * Emptying calls makes each look cover just the requests since the one before; paths are cut to
 * their last segment, such as "technic".
 */
const asked = () => calls.splice(0).map(({ path }) => path.split("/").at(-1));

test("events load when the match begins, and again with the head every 30 seconds while they are seen", async () => {
  const match = openController(new MatchDetailController({ id: 5, sportsId: 1 }));
  await answer(
    "info",
    MatchHeadModel.fromJson({ baseInfo: { status: 1, matchTime: "2026-03-07 12:00:10" } }),
  );
  calls.splice(0);
  const live = new FootballLiveController(match).init();
  // The match starts in ten seconds, so the events of the chosen sub-tab must not be asked for
  // yet.
  expect(asked()).toEqual(["technic"]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(asked()).toEqual(expect.arrayContaining(["technic", "event"]));

  live.current.setSeen(true);
  asked();
  await vi.advanceTimersByTimeAsync(30_000);
  expect(asked()).toEqual(expect.arrayContaining(["info", "technic", "event"]));
  live.setEventFilter(2);
  // Sub-tab 2 is the statistics, which load anyway; the Set in load keeps them from being asked
  // for twice.
  expect(asked()).toEqual(["technic"]);
  live.current.setSeen(false);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked()).toEqual([]);
  live.dispose();
});

test("who reads the newest period goes on with the match; another one stays, as long as there is one", async () => {
  const match = openController(new MatchDetailController({ id: 5, sportsId: 2 }));
  const live = openController(new BasketballLiveController(match));
  const periodAfter = async (periods: number) => {
    void live.detail.load();
    // More than one detail call may be waiting, so the loop answers until none is left.
    while (calls.some(({ path }) => path.endsWith("/detail"))) {
      await answer("detail", { appMatchTlives: Array.from({ length: periods }, () => ({})) });
    }
    return live.period;
  };
  expect(await periodAfter(0)).toBe(0);
  expect(await periodAfter(2)).toBe(1);
  live.choosePeriod(0);
  expect(await periodAfter(3)).toBe(0);
  live.choosePeriod(1);
  // The choice of 1 is only clamped to 0 while there is a single period, not forgotten, so it
  // holds again once there are three.
  expect(await periodAfter(1)).toBe(0);
  expect(await periodAfter(3)).toBe(1);
  // Index 2 is the last of three, so it counts as following the newest and moves on to 3 with the
  // fourth period.
  live.choosePeriod(2);
  expect(await periodAfter(4)).toBe(3);
});
