/*
 * Fetches what an order card offers and keeps it for the next time. For each message type a source
 * joins a store, a request and a function that turns the data into offers. `offersOf` picks the
 * source; its `read` answers at once from the store, while its `fetch` asks the backend.
 */
import {
  type Infer,
  listOf,
  optional,
  parseIntOrZero,
  record,
  rowsOf,
  text,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import { ExpertPlanModel, PlanMatchModel } from "../../expert/plans/models/plan_models.ts";
import { packDetail } from "../../expert/plans/plan_api.ts";
import { ChatMessageContentType } from "../model/message_codes.ts";
import { CardStore } from "./card_store.ts";

/** An issue of an expert's plan sheet. */
const PlanSheetModel = record({
  expertName: text,
  expertLogo: text,
  planListIssue: record({ title: text, list: listOf(record({ matchBries: listOf(PlanMatchModel) })) }),
});
type PlanSheetModel = Infer<typeof PlanSheetModel>;

/** Something that the staff offers in a chat. */
export type Offer =
  | { kind: "plan"; plan: ExpertPlanModel }
  | { kind: "pack"; pack: ExpertPackModel }
  | { kind: "sheet"; sheet: PlanSheetModel };

/**
 * The message's content goes out unchanged as `ids`, unlike packs and sheets, whose content is
 * first parsed to one number.
 */
const fetchPlans = (ids: string) =>
  AppNetwork.post("/plan/app-plan-do/planList", {
    model: rowsOf(ExpertPlanModel),
    data: { ids },
    encrypted: false,
  });

const fetchPlanSheet = (issueId: number) =>
  AppNetwork.post("/plan/app-plan-list/detail", {
    model: optional(PlanSheetModel),
    data: { issueId },
    encrypted: false,
  });

interface OfferSource {
  /** What the card of this message showed the last time. */
  read(name: string): Offer[] | null;
  fetch(name: string, content: string): Promise<ApiResponse<Offer[]>>;
}

/**
 * The store holds the backend's data and not the offers made from it, so stored and fresh data
 * pass through the same `offersIn`.
 */
function source<T>(
  store: CardStore<T>,
  fetch: (content: string) => Promise<ApiResponse<T | null>>,
  offersIn: (data: T) => Offer[],
): OfferSource {
  return {
    read(name) {
      const stored = store.read(name);
      // Null means that nothing is stored, which differs from a stored empty list.
      return stored && offersIn(stored);
    },
    async fetch(name, content) {
      // Contents such as "", "0" or "null" have no digit from 1 to 9 and give a successful empty
      // reply without a request.
      if (!/[1-9]/.test(content)) return ApiResponse.of([]); // it names nothing
      const reply = await store.keep(name, fetch(content));
      // A successful reply without data becomes an empty list, so the card counts as empty and not
      // as failed.
      return ApiResponse.map(reply, (data) => (data ? offersIn(data) : []));
    },
  };
}

/**
 * Single and multiple plans share this source, and with it one store.
 */
const plans = source(new CardStore("chatPlanLists", rowsOf(ExpertPlanModel)), fetchPlans, (list) =>
  list.map((plan) => ({ kind: "plan", plan })),
);

const sources: Partial<Record<ChatMessageContentType, OfferSource>> = {
  [ChatMessageContentType.orderPlan]: plans,
  [ChatMessageContentType.mutiPlan]: plans,
  [ChatMessageContentType.orderPack]: source(
    new CardStore("chatPacks", ExpertPackModel),
    (content) => packDetail(parseIntOrZero(content)),
    (pack) => [{ kind: "pack", pack }],
  ),
  [ChatMessageContentType.orderPlanlist]: source(
    new CardStore("chatPlanlist", PlanSheetModel),
    (content) => fetchPlanSheet(parseIntOrZero(content)),
    (sheet) => [{ kind: "sheet", sheet }],
  ),
};

/**
 * Only the four types above have a source. For another type this gives undefined despite its
 * return type, so callers must check the type first.
 */
export const offersOf = (type: ChatMessageContentType): OfferSource => sources[type]!;
