/*
 * Renders plan cards against a faked backend and checks what they show and where their taps lead.
 * The config store and the show rules are made anew before each test, but `BoughtContent` and
 * `Session` are shared by the whole module. A test that buys something therefore has to end with
 * `Session.forgetUser()`, or its purchase would unlock the plans of the next one.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import type { ComponentProps } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../../core/config/resource_api.ts";
import { ShowRuleKey, ShowRuleService } from "../../../core/config/show_rules.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { Session } from "../../../core/session.ts";
import { accept, fakeBackend } from "../../../core/testing/fake_backend.ts";
import { Container } from "../../../kit/container.ts";
import { BoughtContent } from "../bought_content.ts";
import { ExpertPackModel } from "../models/pack_models.ts";
import { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanCard } from "./plan_card.tsx";

/**
 * The given fields come last and win over the defaults. Those are picked for the rate test: 66.67
 * has decimals to cut, and 99 lies just under the 100 a return needs to be shown.
 */
const plan = (json: object = {}): ExpertPlanModel =>
  ExpertPlanModel.fromJson({
    planId: 1,
    planTitle: "先看主队",
    planStatus: 0,
    price: "18",
    expertId: "7",
    expertWinRatio: "66.67",
    expertWinRatioN: "10",
    expertBackRatio: "99",
    ...json,
  });
const show = (props: Partial<ComponentProps<typeof PlanCard>> = {}) =>
  render(<PlanCard plan={plan()} {...props} />).container;

beforeEach(async () => {
  Container.put(AppConfigStore, new AppConfigStore());
  fakeBackend({
    "/resource/app-do/list": () => accept([ResourceConfigItem.create({ button: "show_rule_1" })]),
  });
  // Comes after the store and the fake are in place and is awaited, so the rules are loaded before
  // a card renders.
  await Container.put(ShowRuleService, new ShowRuleService()).refresh();
});

test("the expert's rate is cut and not rounded, and a low one isn't told", () => {
  // Kind 2 picks the win rate: "66.67" is cut to 66, and `expertWinRatioN` gives the 10 in the
  // caption.
  expect(show({ statKind: 2 }).textContent).toContain("66%近10场命中");
  // Any other kind picks the return, here 99. That is less than 100, so no percentage appears at
  // all.
  expect(show({ statKind: 5 }).textContent).not.toContain("%");
});

test("further plans are folded away", () => {
  // The further plan is already a model, so it is added after `fromJson` and not through it.
  const card = show({ plan: { ...plan(), morePlan: [plan({ planId: 2, planTitle: "再看客队" })] } });
  expect(card.textContent).not.toContain("再看客队");
  fireEvent.click(screen.getByRole("button", { name: "该专家更多方案" }));
  expect(card.textContent).toContain("再看客队");
});

test("a tap opens the plan for those who sign in", async () => {
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  const login = vi.spyOn(Session, "ensureLoggedIn").mockResolvedValue(false);
  const onTap = vi.fn();
  show({ onTap });
  // The handler waits for the login check before it does anything, so the click runs in an async
  // `act` that lets those steps finish. The pattern is needed because the button's name is all the
  // text of the block.
  const tap = () => act(async () => fireEvent.click(screen.getByRole("button", { name: /先看主队/ })));
  await tap();
  // Without a login the handler returns early: no page opens, and the list isn't told either.
  expect([push, onTap].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
  login.mockResolvedValue(true);
  await tap();
  expect(push).toHaveBeenCalledWith(
    "/expert/viewpoint",
    expect.objectContaining({ planId: 1, expertId: "7" }),
  );
  expect(onTap).toHaveBeenCalledOnce();
});

test("the author's home opens with the plans for the same sport", () => {
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  show({ plan: plan({ sportsId: 2 }) });
  fireEvent.click(screen.getByRole("button", { name: /的主页/ }));
  expect(push).toHaveBeenCalledWith("/expert/detail", { expertId: "7", sportsId: 2 });
});

test("a pack opens the plans of its expert until it ends, and with them their matches", async () => {
  await Container.find(ShowRuleService).change(ShowRuleKey.boughtPlanPicks, { isOn: true });
  const card = show({ plan: plan({ sportsId: 1, matchBries: [{ homeName: "红星" }] }) });
  // Adds the same pack again with another end, so the second call also shows that a later end
  // replaces the earlier one on a card that is already rendered.
  const shownWith = (endTime: string) => {
    act(() => BoughtContent.addPack(ExpertPackModel.fromJson({ id: 3, expertId: "7", type: 2, endTime })));
    return ["已解锁", "红星"].filter((text) => card.textContent.includes(text));
  };
  // An ended pack unlocks nothing. The one that runs until 2099 unlocks the plan and brings out
  // its match.
  expect(shownWith("2020-01-01 00:00:00")).toEqual([]);
  expect(shownWith("2099-01-01 00:00:00")).toEqual(["已解锁", "红星"]);
  await act(() => Session.forgetUser());
});

test("what was just bought shows on every card, until the user leaves", async () => {
  // Rendered before the purchase and never again by the test, so the change has to reach the card
  // through the emitter.
  const card = show();
  act(() => BoughtContent.addPlan(plan()));
  expect(card.textContent).toContain("已解锁");
  await act(() => Session.forgetUser());
  expect(card.textContent).toContain("18");
});
