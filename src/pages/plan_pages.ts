import { EnvConfig } from "../core/environment/env_config.ts";
import { isJsonMap, parseIntOrZero } from "../core/json/schema.ts";
import { MatchSportsType } from "../core/match_sports_type.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";
import { Session } from "../core/session.ts";
import { openWebPage } from "./web_pages.ts";

/**
 * Under which conversation ("kefuId") or live room ("roomId") something is sold. Orders name them, and the pages that
 * sell stay where they are instead of leading to the expert.
 */
export type BuyParams = Readonly<Record<string, unknown>>;

function readBuyParams({ buyParams, buyParam }: Record<string, unknown>): BuyParams {
  const given = [buyParams, buyParam].find((params) => isJsonMap(params) && Object.keys(params).length > 0);
  return (given ?? {}) as BuyParams;
}

export interface PlanArguments {
  planId: number;
  sportsId?: number;
  expertId?: string;
  buyParams?: BuyParams;
}

/** Of a plan whose sport isn't named the backend knows it; what can't be read is football. */
function readSport(value: unknown): number {
  const text = idText(value);
  return text === "" || Number(text) === 0 ? 0 : parseIntOrZero(text) || MatchSportsType.football;
}

/** One plan of an expert. */
export const openPlan = pageOpener<PlanArguments, void, Required<PlanArguments>>(
  "/expert/viewpoint",
  (jump) => ({
    planId: parseIntOrZero(jump.planId ?? jump.id),
    sportsId: readSport(jump.sportsId),
    expertId: idText(jump.expertId),
    buyParams: readBuyParams(jump),
  }),
);

export interface PackArguments {
  packId: number;
  buyParams?: BuyParams;
}

const readPack = (jump: Record<string, unknown>) => ({
  packId: parseIntOrZero(jump.packId ?? jump.id),
  buyParams: readBuyParams(jump),
});

/** What an expert writes for the holders of a pack. */
export const openPack = pageOpener<PackArguments, void, Required<PackArguments>>(
  "/expert/packagepoint",
  readPack,
);

/** Sells a pack. Answers true when it was bought. */
export const openPackPurchase = pageOpener<PackArguments, boolean, Required<PackArguments>>(
  "/home/packDetail/payForPack",
  readPack,
);

/** The latest free plans of all experts; of both sports without `sportsId`. */
export const openFreePlans = pageOpener("/freePlan", ({ sportsId }) => ({
  sportsId: parseIntOrZero(sportsId) || undefined,
}));

/** Each leads to the same page. Lists name an issue by its id, messages by its code on the old H5 site. */
const planSheetAddresses = {
  list: (issue: string) => `${EnvConfig.newWebBase}/cycle/detail-${issue}?appLogin=true&from=app`,
  expertHome: (issue: string) => `${EnvConfig.newWebBase}/cycle/detail-${issue}?hideNavi=0&from=app`,
  message: (issue: string) => `${EnvConfig.webBase}/cycle/detail-${issue}?appLogin=true&from=app`,
};

/** An issue of a plan sheet. `kefuId` is the member of the staff for whom a purchase counts. */
export async function openPlanSheet(
  issue: string,
  from: keyof typeof planSheetAddresses,
  kefuId = 0,
): Promise<void> {
  if (!/^[\w-]+$/.test(issue)) return; // anything else could change where the address leads
  if (!(await Session.ensureLoggedIn())) return;
  const url = planSheetAddresses[from](issue);
  await openWebPage({ url: kefuId > 0 ? `${url}&kefuId=${kefuId}` : url, title: "计划单详情" });
}
