import { fetchResourceList, lastResourceList } from "../../core/config/resource_lists.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { asFirstRequest } from "../../core/net/first_request.ts";
import { channelsWith, type MatchChannelModel } from "./match_channels.ts";
import type { ListedMatch } from "./match_models.ts";
import { type MatchSport, matchSports } from "./match_sports.ts";

interface AskedMatches {
  sport: MatchSport;
  channel: number;
  reply: Promise<ApiResponse<ListedMatch[]>>;
  /** Once they have come. */
  matches?: readonly ListedMatch[];
}

/** Scores that are older than this are no use to a list that opens. */
const freshMs = 10_000;

const askedChannels = new Map<string, ReturnType<typeof fetchResourceList>>();
let askedMatches: AskedMatches | undefined;

/**
 * Asks for what the match tab shows first while the app is still starting: on a first start for the editors' channels,
 * then for the matches of the channel with which the tab opens. Done when they have come.
 */
export async function askForMatchesAhead(): Promise<void> {
  const sport = matchSports[0]!;
  const id = sport.customChannels;
  let channels = lastResourceList(id);
  if (!channels) {
    const asked = fetchResourceList(id);
    askedChannels.set(id, asked);
    const reply = await asked;
    if (!reply.success) return; // nobody knows with which channel the tab will open
    channels = reply.data;
  }
  const first = channelsWith(channels)[1]!;
  const reply = asFirstRequest(() => first.load(sport.lists, ""));
  const asked: AskedMatches = { sport, channel: first.id, reply };
  askedMatches = asked;
  setTimeout(() => {
    askedMatches = undefined;
  }, freshMs);
  const { success, data } = await asked.reply;
  if (success) asked.matches = data;
}

/** The channels that the editors have put together for a sport. */
export function fetchChannels(id: string): ReturnType<typeof fetchResourceList> {
  const asked = askedChannels.get(id);
  askedChannels.delete(id);
  return answerOf(asked, () => fetchResourceList(id));
}

/** What was asked for ahead; what got lost is asked for again. */
export async function answerOf<T>(
  ahead: Promise<ApiResponse<T>> | undefined,
  ask: () => Promise<ApiResponse<T>>,
): Promise<ApiResponse<T>> {
  const reply = ahead && (await ahead);
  return reply?.success ? reply : ask();
}

/** The matches of a channel, if they have been asked for and nobody has taken them yet. */
export function takeMatchesAskedAhead(
  sport: MatchSport,
  { id }: MatchChannelModel,
): AskedMatches | undefined {
  if (askedMatches?.sport !== sport || askedMatches.channel !== id) return undefined;
  const asked = askedMatches;
  askedMatches = undefined;
  return asked;
}
