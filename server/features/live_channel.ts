/*
 * Serves the next hot football matches with their scores, number of plans and rooms, and
 * configures the blocks and the poster of the live channel.
 */
import type { Backend } from "../backend.ts";
import { timeText } from "../world/days.ts";
import { footballRow } from "../world/match_rows.ts";
import { posterOf } from "../world/pictures.ts";

const mostHotMatches = 6;

/** What stands in the channel 直播 besides the rooms. */
export function liveChannelEndpoints(backend: Backend): void {
  const { world } = backend;

  // The row is made before the second filter because the status is found there; 7 and above drop
  // out. Sorting has to come before the cut, so that the six earliest starts remain, which puts
  // running matches ahead of later ones. The `id` of a room is sent as `liveId`, its other members
  // unchanged.
  backend.on("/match/app-fb-do/hotList", () =>
    world.football
      .between(world.today - 1, world.today + 1) // late in the evening the next ones are tomorrow's
      .filter(({ league }) => league.hot)
      .map((match) => ({ match, row: footballRow(match, world.now()) }))
      .filter(({ row }) => Number(row.status) < 7)
      .sort((a, b) => a.match.start - b.match.start)
      .slice(0, mostHotMatches)
      .map(({ match, row }) => ({
        id: match.id,
        leagueName: match.league.name,
        matchTime: row.show,
        matchDate: timeText(match.start),
        status: Number(row.status),
        homeName: row.homeName,
        homeLogo: row.homeLogo,
        homeScore: row.homeScore90,
        guestName: row.guestName,
        guestLogo: row.guestLogo,
        guestScore: row.guestScore90,
        planCntShow: `${world.plans.about(match.id, 1).length}个方案`,
        roomList: row.roomList.map(({ id, ...room }) => ({ ...room, liveId: id })),
      })),
  );

  backend.configure(() => ({
    homepage_live: [
      { button: "1", content: JSON.stringify({ list: [{ type: 1, param: { aspect: "0.3" } }] }) },
    ],
    app_live_lbt: [
      {
        title: "今晚看谁的直播？",
        imgUrl: posterOf({ title: "今晚看谁的直播？", art: "studio-microphone", hue: 265 }),
        href: JSON.stringify({ path: "/expert/expertrank" }),
      },
    ],
  }));
}
