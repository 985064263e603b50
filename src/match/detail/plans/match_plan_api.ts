/*
 * Fetches the expert plans for a match page by page, with the kind of plans as the last part of
 * the path. The same request, cut down to one row, also serves to find out which of several kinds
 * has plans at all.
 */
import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";
import { ApiResponse, isForLater } from "../../../core/net/api_response.ts";
import { Session } from "../../../core/session.ts";
import { PlanPage } from "../../../expert/plans/plan_api.ts";

/** Which of the plans for a match, and where they are asked for. */
export const PlanType = {
  hot: "matchPlan",
  vip: "matchPlanVip",
  union: "matchPlanUnion",
  free: "matchPlanFree",
  back: "matchPlanBack",
  red: "matchPlanRed",
} as const;
export type PlanType = (typeof PlanType)[keyof typeof PlanType];

export interface MatchOfPlans {
  sport: MatchSportsType;
  matchId: number;
}

export const fetchMatchPlans = (
  type: PlanType,
  { sport, matchId }: MatchOfPlans,
  page: number,
  pageSize = 20,
) =>
  AppNetwork.post(`/plan/app-plan-match-do/${type}`, {
    model: PlanPage,
    data: {
      data: {
        sportsId: String(sport),
        groupType: 1,
        matchId: String(matchId),
        userId: Session.userId || undefined,
      },
      page,
      pageSize,
    },
    encrypted: false,
  });

/** The first of these kinds that has plans; null when none has. */
export async function fetchKindWithPlans(
  types: readonly PlanType[],
  match: MatchOfPlans,
): Promise<ApiResponse<PlanType | null>> {
  // One row is enough because just the total is read. Promise.all keeps the order of types, so an
  // index fits both arrays.
  const replies = await Promise.all(types.map((type) => fetchMatchPlans(type, match, 1, 1)));
  const found = types.find((_, index) => (replies[index]!.data?.total ?? 0) > 0);
  const lost = replies.find(isForLater);
  // A lost reply counts only when nothing was found. With union lost and three free plans the
  // answer is free; with union lost and no free ones the loss is passed on, as null would claim
  // too much.
  return !found && lost ? ApiResponse.map(lost, () => null) : ApiResponse.of(found ?? null);
}
