import { parseIntOrZero } from "../core/json/schema.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";

export interface ExpertArguments {
  expertId: string;
  /** The tab that is shown first: 1 plans, 2 plan sheets, 3 packs, 4 videos, 5 articles. */
  index?: number;
  /** Which of the plans are shown first: those with this label, or else those for a sport. */
  labelId?: number;
  sportsId?: number;
}

/** The home of an expert. */
export const openExpert = pageOpener<ExpertArguments>("/expert/detail", (jump) => ({
  expertId: idText(jump.expertId ?? jump.id),
  index: parseIntOrZero(jump.index) || undefined,
  labelId: parseIntOrZero(jump.labelId) || undefined,
  sportsId: parseIntOrZero(jump.sportsId ?? jump.subIndex) || undefined,
}));

/** What the pages about an expert's leagues say of the expert. */
const readExpert = ({ expertId, userName, userLogo, fansCnt }: Record<string, unknown>, isOwn: boolean) => ({
  expertId: idText(expertId),
  userName: isOwn ? idText(userName) : "",
  userLogo: isOwn ? idText(userLogo) : "",
  fansCnt: parseIntOrZero(fansCnt),
});

/** The leagues that an expert knows best. */
export const openExpertLeagues = pageOpener("/expert/allgoodatleague", readExpert);

/** What an expert has written about one of these leagues. */
export const openLeaguePlans = pageOpener("/expert/goodatleague", (jump, isOwn) => ({
  ...readExpert(jump, isOwn),
  leagueId: parseIntOrZero(jump.leagueId),
  sportsId: parseIntOrZero(jump.sportsId) || 1,
  leagueName: isOwn ? idText(jump.leagueName) : "",
  content: isOwn ? idText(jump.content) : "",
  hitRatio: isOwn ? idText(jump.hitRatio) : "",
}));

interface RankingArguments {
  /** The ranking that is shown first. */
  index?: number;
  sportsId?: number;
}

export const openExpertRanking = pageOpener<RankingArguments, void, Required<RankingArguments>>(
  "/expert/expertrank",
  ({ index, sportsId, sportId }) => ({
    index: parseIntOrZero(index),
    sportsId: parseIntOrZero(sportsId ?? sportId) || 1,
  }),
);

/** The experts who know a league best. */
export const openLeagueExperts = pageOpener(
  "/expert/matchExpertRank",
  ({ name, sportsId, leaguesId }, isOwn) => ({
    name: isOwn ? idText(name) : "",
    sportsId: parseIntOrZero(sportsId),
    leaguesId: parseIntOrZero(leaguesId),
  }),
);

/** How the rankings are made. */
export const openRankingRules = pageOpener<void>("/expert/doc");

/** Finds experts and service staff by their names. */
export const openSearch = pageOpener<void>("/search");
