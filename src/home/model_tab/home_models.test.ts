/*
 * Tests the models page in three respects: the text for a streak, the loading of sections together
 * with the plan sheet, and the page that a tapped match leads to. The slow backend lets a test
 * answer one request at a time, so the state between two answers can be checked. Opening web pages
 * is replaced by a spy that records the address.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import * as webPages from "../../pages/web_pages.ts";
import { HomeModelController } from "./home_model_controller.ts";
import { AiModelMatchModel } from "./model_api.ts";
import { streakText } from "./model_cards.tsx";

// Equal numbers make an unbroken streak, others a ratio. An empty count of right ones reads as 0,
// and a total of 0 or none gives no text.
test.each([
  ["5", "5", "5连红"],
  ["10", "7", "近10中7"],
  ["3", "", "近3中0"],
  ["0", "4", ""],
  ["", "", ""],
])("%s matches of which %s were right read as '%s'", (total, right, expected) => {
  expect(streakText(total, right)).toBe(expected);
});

test("a lost plan sheet leaves the old one, and everything goes with its user", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const page = openController(new HomeModelController());
  const names = () => [page.models.data?.length, page.planSheet.data?.expertName];
  await answer("moduleIndex", [{ type: 101 }]);
  await answer("app-plan-list/list", [{ expertName: "老王" }]);
  expect(names()).toEqual([1, "老王"]);
  void page.models.load();
  await answer("moduleIndex", [{ type: 101 }, { type: 11 }]);
  // The sheet comes back as null, yet the new sections appear and the old sheet stays.
  await answer("app-plan-list/list", null);
  expect(names()).toEqual([2, "老王"]);
  // Another user must not see what was loaded for the last one, so both are gone before any
  // answer.
  enterAs("8");
  expect(names()).toEqual([undefined, undefined]);
  // No section of type 101 this time, so no sheet is requested and its name stays undefined.
  await answer("moduleIndex", [{ type: 11 }]);
  expect(names()).toEqual([1, undefined]);
});

test.each([
  [{ matchId: 7, isOpen: 1 }, "/model/pv/detail?matchId=7&"],
  [{ matchId: 7, aiResult: "命中赛果" }, "/model/pv/detail?matchId=7&"],
  [{ matchId: 7 }, "/model/pv/list?"],
  [{}, undefined],
])("a tap on the match %j leads to what the user may read", async (match, expected) => {
  startWithEmptyPages();
  slowBackend();
  // openModelPage goes on only for a user who is logged in.
  Session.token = "t";
  const open = vi.spyOn(webPages, "openWebPage").mockResolvedValue(undefined);
  const page = openController(new HomeModelController());
  void page.openMatchAdvantage(AiModelMatchModel.fromJson(match), "优势SP");
  // The login check is awaited before the page opens, so the spy is called after this tick at the
  // earliest.
  await Promise.resolve();
  expect(open.mock.calls[0]?.[0].url).toEqual(expected && expect.stringContaining(expected));
});
