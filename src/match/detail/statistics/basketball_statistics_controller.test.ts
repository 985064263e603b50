/*
 * Follows the state of the basketball statistics tab through three rounds of loading: nothing at
 * all, one answer with lines, and a reload that brings nothing.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { Container } from "../../../kit/container.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { MatchFollowService } from "../../list/match_follow_service.ts";
import { MatchDetailController } from "../match_detail_controller.ts";
import { BasketballStatisticsController } from "./basketball_statistics_controller.ts";

beforeEach(() => {
  // Set before any controller opens, so that timers started by one are faked from the beginning.
  vi.useFakeTimers();
  Container.put(MatchFollowService, new MatchFollowService());
});

test("each card has an answer of its own; only without any the tab fails", async () => {
  const { answer } = slowBackend();
  const match = openController(new MatchDetailController({ id: 5, sportsId: 2 }));
  const tab = openController(new BasketballStatisticsController(match));
  const state = () => stateOfParts(tab.parts, (tab.homeLines.data ?? []).length > 0);
  // Both teams' lines come from the path "technic", so it is answered twice: the first answer
  // lands in the home lines. Between the two one load is still open, and the tab mustn't have
  // failed yet.
  const answerAll = async (technic: unknown, others: unknown) => {
    for (const path of ["keyData", "injury", "detail"]) await answer(path, others);
    await answer("technic", technic);
    expect(state()).not.toBe("failure");
    await answer("technic", others);
  };
  await answerAll(null, null);
  expect(state()).toBe("failure");

  tab.startOver();
  expect(state()).toBe("loading");
  await answerAll([{ points: 12.7, fieldGoalsScored: null }], null);
  expect(state()).toBe("success");
  // The model cuts 12.7 to 12 and keeps null as null, not as 0.
  expect(tab.homeLines.data).toMatchObject([{ points: 12, fieldGoalsScored: null }]);

  // No `startOver` before this one: what was loaded keeps the tab at success.
  void tab.load();
  await answerAll(null, null);
  expect(state()).toBe("success");
});
