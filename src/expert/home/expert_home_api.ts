/*
 * Loads everything an expert's home shows: the profile, plans by label or league, issues of the
 * plan sheet, packs and leagues. Plans come from two endpoints, one for the latest and one for the
 * paged history, and fetchPlansOfLabel joins them into a single list. The history request is
 * shared with the plans of a league. Failures come back as replies for the caller to check.
 */
import { followedExperts } from "../../account/follow/follow_marks.ts";
import { ResourceApi } from "../../core/config/resource_api.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { optional, record, rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { ExpertIssueModel } from "../plans/models/issue_models.ts";
import { ExpertPackModel } from "../plans/models/pack_models.ts";
import { ExpertPlanModel } from "../plans/models/plan_models.ts";
import { PlanPage } from "../plans/plan_api.ts";
import {
  ExpertHomeInfoModel,
  type ExpertHomeTabModel,
  ExpertLeagueRecordModel,
  leagueKey,
} from "./expert_home_models.ts";

/** How the backend names the home of an expert. */
const expertType = 2;
const pageSize = 20;

/** Null when there is no such expert. Some links name nobody. */
export async function fetchExpertProfile(expertId: string): Promise<ApiResponse<ExpertHomeInfoModel | null>> {
  if (expertId === "") return ApiResponse.of(null);
  // What the reply says about following is also passed to followedExperts, under the id that was
  // asked for, since a profile may come without one.
  return AppNetwork.post("/user/app-user-home/userInfo", {
    model: optional(
      followedExperts.learnFrom(ExpertHomeInfoModel, ({ isFocus }) => [expertId, isFocus === 1]),
    ),
    data: { id: expertId, type: expertType },
  });
}

/** Whether 发现 has short videos, without which those of experts aren't shown either. */
export async function fetchHasVideos(): Promise<ApiResponse<boolean>> {
  const reply = await ResourceApi.requestList("discoverPageConfig");
  // A section whose content can't be decoded counts as one without videos and doesn't spoil the
  // rest.
  return ApiResponse.map(reply, (sections) =>
    sections.some(({ content }) => tryDecodeJsonMap(content)?.rid === "homepage_video"),
  );
}

/** A page of the plans with a label. The latest, for matches to come, stand above the first. */
export async function fetchPlansOfLabel(
  expertId: string,
  label: ExpertHomeTabModel,
  page: number,
): Promise<ApiResponse<ExpertPlanModel[]>> {
  const data = { ...labelFilter(label), expertId };
  // Both requests run at once, and later pages ask for the history alone. With 3 latest plans and
  // a full history page, page 1 has 23 rows, so its length may exceed pageSize.
  const [latest, history] = await Promise.all([
    page === 1 ? fetchLastPlans(data) : ApiResponse.of([]),
    fetchPlanHistory(data, page),
  ]);
  // If either request fails the whole page fails, so a list with half its plans is never taken for
  // complete.
  if (!latest.success) return latest;
  if (!history.success) return { ...history, data: null };
  return ApiResponse.of([...latest.data.map((plan) => ({ ...plan, isNew: true })), ...history.data.rows]);
}

const fetchLastPlans = (data: object) =>
  AppNetwork.post("/plan/app-plan-do/expertLastPlan", {
    model: rowsOf(ExpertPlanModel),
    data,
    encrypted: false,
  });

/**
 * The filter is nested in a data field beside the page number here, whereas fetchLastPlans sends
 * it flat.
 */
const fetchPlanHistory = (data: object, page: number) =>
  AppNetwork.post("/plan/app-plan-do/planHistory", {
    model: PlanPage,
    data: { data, page, pageSize },
    encrypted: false,
  });

/**
 * Types 1 to 4 select by sport, and 1 and 2 by group as well. Type 9 selects by group alone, and
 * the rest by their own id: type 0 with id 2 gives labelId 2.
 */
function labelFilter({ type, id }: ExpertHomeTabModel) {
  switch (type) {
    case 1:
    case 2:
      return { sportsId: type, groupType: 2 };
    case 3:
    case 4:
      return { sportsId: type };
    case 9:
      return { sportsId: 0, groupType: 1 };
    default:
      return { sportsId: 0, labelId: id };
  }
}

const IssuesOfExpert = record({ current: rowsOf(ExpertIssueModel), history: rowsOf(ExpertIssueModel) });

/** The issues of the expert's plan sheet, those that are running first. */
export async function fetchIssuesByExpert(expertId: string): Promise<ApiResponse<ExpertIssueModel[]>> {
  const reply = await AppNetwork.post("/plan/app-plan-list/listByExpert", {
    model: IssuesOfExpert,
    data: { expertId },
    encrypted: false,
  });
  return ApiResponse.map(reply, ({ current, history }) => [...current, ...history]);
}

export const fetchPackList = (expertId: string) =>
  AppNetwork.post("/plan/app-pack/packListByExpert", {
    model: rowsOf(ExpertPackModel),
    data: { expertId, liveRoom: false },
    encrypted: false,
  });

/** All leagues that the expert knows well. */
export const fetchGoodLeagues = (expertId: string) =>
  AppNetwork.post("/user/app-user-home/leagueTopItem", {
    model: rowsOf(ExpertLeagueRecordModel, leagueKey),
    data: { id: expertId, type: expertType },
    encrypted: false,
  });

/**
 * The reply is the history page as it came, with the plans in its rows, unlike the bare list from
 * fetchPlansOfLabel.
 */
export const fetchLeaguePlans = (
  data: { expertId: string; leagueId: number; sportsId: number },
  page: number,
) => fetchPlanHistory({ ...data, groupType: 2 }, page);
