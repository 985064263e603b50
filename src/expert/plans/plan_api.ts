import { followedExperts } from "../../account/follow/follow_marks.ts";
import { type Infer, int, optional, record, rowsOf } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse, isGone } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { ExpertIssueListModel } from "./models/issue_models.ts";
import { ExpertPackModel } from "./models/pack_models.ts";
import { ExpertPlanModel } from "./models/plan_models.ts";

/** A page of a list of plans. */
export const PlanPage = record({ total: int, rows: rowsOf(ExpertPlanModel) });
export type PlanPage = Infer<typeof PlanPage>;

/** What was taken down is nothing. */
async function withoutWhatIsGone<T>(asked: Promise<ApiResponse<T | null>>): Promise<ApiResponse<T | null>> {
  const reply = await asked;
  return isGone(reply) ? ApiResponse.of(null) : reply;
}

export const fetchPlanInfo = (plan: { expertId: string; planId: number; sportsId: number }) =>
  withoutWhatIsGone(
    AppNetwork.post("/plan/app-plan-do/planInfo", {
      model: optional(
        followedExperts.learnFrom(ExpertPlanModel, ({ expertId, isFocus }) => [expertId, isFocus === 1]),
      ),
      data: plan,
      encrypted: false,
    }),
  );

/** A page of the newest plans; `data` says which. */
export const fetchHotPlans = (data: Readonly<Record<string, unknown>>, page: number, pageSize = 20) =>
  AppNetwork.post("/plan/app-plan-do/lastPlanHot", {
    model: rowsOf(ExpertPlanModel),
    data: { data, page, pageSize },
    encrypted: false,
  });

/** A page of the newest free plans. */
export const fetchFreePlans = (sportsId: number | undefined, page: number, pageSize?: number) =>
  fetchHotPlans({ searchType: 5, sportsId }, page, pageSize);

/** The newest plans of the experts whom the user follows. */
export const fetchFollowedPlans = (sportsId: number) =>
  AppNetwork.post("/plan/app-plan-do/lastPlanFocus", {
    model: PlanPage,
    data: { sportsId, userId: Session.userId },
    encrypted: false,
  });

/** The expert whose plan sheet is put forward: none or one. */
export const fetchIssueLists = (type: number) =>
  AppNetwork.post("/plan/app-plan-list/list", {
    model: rowsOf(ExpertIssueListModel),
    data: { data: { type }, page: 1, pageSize: 1 },
    encrypted: false,
  });

export const packDetail = (packId: number) =>
  withoutWhatIsGone(
    AppNetwork.post("/plan/app-pack/packDetail", {
      model: optional(
        followedExperts.learnFrom(ExpertPackModel, ({ expertId, expertFocus }) => [
          expertId,
          expertFocus === 1,
        ]),
      ),
      data: packId,
      encrypted: false,
    }),
  );
