/*
 * Renders IssueCard from JSON and compares its whole text in one string, so the order of the parts
 * is checked along with their wording.
 */
import { render } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import { ExpertIssueModel } from "../plans/models/issue_models.ts";
import { IssueCard } from "./issue_card.tsx";

beforeEach(() => {
  // PurchaseTip looks the store up in the container. A new one holds no resource for the tip, so
  // the card shows its built-in text.
  Container.put(AppConfigStore, new AppConfigStore());
  // Stands still between the two match times below, so one match lies ahead and the other has
  // begun.
  vi.useFakeTimers({ now: new Date("2026-03-07T20:00+08:00") });
});

const show = (json: object) => {
  const { container } = render(<IssueCard issue={ExpertIssueModel.fromJson(json)} onTap={() => {}} />);
  // The stamp is an image without text, so it is found by its file name.
  const hasStamp = container.querySelector("img[src*='jihuadan']") !== null;
  return `${container.textContent}${hasStamp ? " +stamp" : ""}`;
};

const tip = "本期不中返实付钻";
/**
 * The second argument overrides fields of the issue, the third those of its only match.
 */
const issue = (matchTime: string, more: object, match: object = {}) => ({
  issue: 12,
  issueId: "12",
  price: 12.5,
  issueState: 1,
  list: [{ stage: 1, state: 1, matchBries: [{ sportsId: 1, matchTime, ...match }] }],
  ...more,
});
const later = "2026-03-07 21:00:00";
const earlier = "2026-03-07 19:00:00";

// The "1" after "期" is the stage, which shows once the match has begun. Football puts the home
// side on the left, basketball the guest, hence "B101 : 99A".
test.each([
  ["on offer", issue(later, { canBuy: true }), `第12期${tip}[足]03-07 21:00vs12.5钻`],
  ["bought", issue(later, { canBuy: true, purchased: true }), "第12期[足]03-07 21:00vs已购买 +stamp"],
  ["begun, still sold", issue(earlier, { canBuy: true }), "第12期1[足]03-07 19:00vs12.5钻 +stamp"],
  [
    "over",
    issue(earlier, { issueState: 4 }, { homeName: "A", homeScore90: 2, guestName: "B", guestScore90: 0 }),
    "第12期1[足]03-07 19:00A2 : 0B查看",
  ],
  [
    "about basketball",
    issue(earlier, {}, { sportsId: 2, homeName: "A", homeScore: 99, guestName: "B", guestScore: 101 }),
    "第12期1[篮]03-07 19:00B101 : 99A查看 +stamp",
  ],
  ["with nothing known", { issue: "7" }, "第7期vs查看"],
])("an issue that is %s", (_, json, text) => {
  expect(show(json)).toBe(text);
});
