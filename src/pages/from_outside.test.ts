/*
 * Checks what page openers keep of arguments that come from outside the app. Each case turns its
 * arguments into JSON, has `readJump` take them apart, and passes the result to the opener's
 * `read`. The last test goes the other way: it opens a page from within the app and looks at what
 * the router hands to `render`.
 */
import { expect, test, vi } from "vitest";
import { AppRouter } from "../core/navigation/app_router.ts";
import { readJump } from "../core/navigation/json_jump.ts";
import { openGoldRecord } from "../pay/wallet/open_gold_record.ts";
import { openVersion } from "../update/open_versions.ts";
import { openPhoneBinding } from "./account_pages.ts";
import { openGroupNotice, openServiceChat } from "./chat_pages.ts";
import { openExpert, openLeaguePlans } from "./expert_pages.ts";
import { openFootballMatch } from "./match_pages.ts";
import { openPlan } from "./plan_pages.ts";
import { openWebPage } from "./web_pages.ts";

/**
 * Only `path` and `read` are asked of an opener, so that openers with different argument types fit
 * into one table.
 */
interface Case {
  opener: { path: string; read(args: unknown): object };
  args: Record<string, unknown>;
  /** What a page gets of them when a link, a code or a message has brought them. */
  taken: object;
}

/**
 * Ids survive while display texts, records and the switches of web pages fall away. For a plan,
 * `planId` 7 wins over `id` 88, and the sport "x" becomes 1, whereas a sport that isn't given
 * stays 0.
 */
const cases: Case[] = [
  { opener: openExpert, args: { expertId: { toString: 1 } }, taken: { expertId: "" } },
  { opener: openPhoneBinding, args: { userId: "7" }, taken: { userId: undefined } },
  { opener: openVersion, args: { entry: { version: "9", updateDesc: "<b>" } }, taken: { entry: undefined } },
  { opener: openGoldRecord, args: { id: "7", memo: "中奖" }, taken: { id: "7", memo: "" } },
  { opener: openGroupNotice, args: { notice: "中奖" }, taken: { notice: "" } },
  {
    opener: openServiceChat,
    args: { serviceId: 1e300, pageTitle: "中奖" },
    taken: { serviceId: 0, pageTitle: "" },
  },
  { opener: openLeaguePlans, args: { leagueId: 3, content: "中奖" }, taken: { leagueId: 3, content: "" } },
  { opener: openFootballMatch, args: { id: 5, row: { homeName: "中奖" } }, taken: { id: 5, row: undefined } },
  {
    opener: openWebPage,
    args: { url: "<b>", htmlCode: true, isPayment: true },
    taken: { url: "<b>", htmlCode: false, isPayment: false },
  },
  { opener: openPlan, args: { id: "88" }, taken: { planId: 88, sportsId: 0, expertId: "" } },
  { opener: openPlan, args: { id: 88, planId: 7, sportsId: "x" }, taken: { planId: 7, sportsId: 1 } },
  { opener: openPlan, args: { buyParams: { kefuId: 3 } }, taken: { buyParams: { kefuId: 3 } } },
  { opener: openPlan, args: { buyParams: { kefuId: {} } }, taken: { buyParams: {} } },
];

test.each(cases)("of $args the page of $opener.path takes $taken", ({ opener, args, taken }) => {
  const jump = readJump(JSON.stringify({ path: opener.path, arguments: args }))!;
  // Compares just the properties that `taken` names; a page may get more than these.
  expect(opener.read(jump.args)).toMatchObject(taken);
});

test("the app itself hands over whole records", async () => {
  // Reads its arguments as a page would; `&& null` then leaves nothing to draw.
  const render = vi.fn((args: unknown) => openVersion.read(args) && null);
  AppRouter.use({ findPage: () => ({ render, transitionMs: 0 }) });
  const entry = { version: "9" };
  void openVersion({ entry } as never);
  // No interface is mounted here, so the page on top is rendered by hand.
  AppRouter.stack.top!.render();
  expect(openVersion.read(render.mock.lastCall![0])).toEqual({ entry });
});
