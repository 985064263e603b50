/*
 * Reads each model twice, once from a plain reply and once with members of the wrong shape added,
 * and compares the results. A broken extra must neither make the reading throw nor leave a trace
 * in what is read.
 */
import { expect, test } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { GroupChatInfo } from "../chat/model/group_message.ts";
import type { Schema } from "../core/json/schema.ts";
import { ExpertHomeInfoModel } from "../expert/home/expert_home_models.ts";
import { ExpertPlanModel } from "../expert/plans/models/plan_models.ts";
import { LiveRoomDetailModel } from "../live/room/live_room_api.ts";
import { BasketballMatchSummaryModel, MatchSummaryModel } from "../match/list/match_models.ts";

/** What pages can do without, with a member that nobody can read. */
const cases: [page: string, model: Schema<unknown>, reply: Record<string, unknown>, parts: object][] = [
  ["the wallet", UserInfoModel, { id: "7", paoGold: 58 }, { unReadNewMsg: { type: "1" } }],
  ["a football match", MatchSummaryModel, { id: 7 }, { majorEventList: [{ time: 45 }], oddsList: [7] }],
  ["a basketball match", BasketballMatchSummaryModel, { id: 7 }, { appMatchScore: { homeOne: 21 } }],
  ["a plan", ExpertPlanModel, { planId: 7, feeContent: "主胜" }, { hotPlanList: [{ pv: "9" }], pack: 7 }],
  ["an expert", ExpertHomeInfoModel, { expertId: "7" }, { leagueTop: [{ leagueId: "3" }], packList: [7] }],
  ["a group", GroupChatInfo, { notice: "周六抽奖" }, { memberList: [{ memberId: 7 }] }],
  ["a live room", LiveRoomDetailModel, { liveId: 7, url: "a" }, { roomLivingList: [{ title: 7 }] }],
];

test.each(cases)("%s stays when something beside it can't be read", (_, model, reply, parts) => {
  const whole = model.fromJson({ ...reply });
  // Shows that the plain reply is really taken over; otherwise two equally empty results would
  // pass the comparison below.
  expect(whole).toMatchObject(reply);
  // An unreadable member must count like a missing one: the wallet with a broken `unReadNewMsg`
  // equals the one read from `id` and `paoGold` alone.
  expect(model.fromJson({ ...reply, ...parts })).toEqual(whole);
});
