/*
 * Registers a handler for each kind of picture and draws it as SVG from the path and query. Badges
 * have a path per team or league, while portraits, covers, scenes and posters share one path per
 * kind and take their details from the query. Results go through one map, so the same address need
 * not be drawn twice.
 */
import { type Content, drawing } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { drawBadge, drawLeagueBadge } from "../drawings/badges.ts";
import type { ClipArt } from "../drawings/clip_art.ts";
import { drawCover } from "../drawings/covers.ts";
import { drawPlayer, drawPortrait } from "../drawings/portraits.ts";
import { drawMenuPicture, drawPoster } from "../drawings/posters.ts";
import { drawAnimation, drawScene } from "../drawings/scenes.ts";
import { basketballLeagues, footballLeagues, type Team, teamsOf } from "../world/leagues.ts";
import { leagueLogoOf, logoOf, picturePaths } from "../world/pictures.ts";
import { remember } from "../world/remember.ts";

const missing: Content = { status: 404, type: "text/plain", body: "" };

/** The pictures of the world: each is drawn for the first who looks at it. */
export function pictureFiles(backend: Backend): void {
  const drawn = new Map<string, Content>();
  // The query is part of the key, since one path stands for many pictures. A draw that returns
  // undefined becomes the 404 answer, kept under its key like a drawing.
  const serve = (path: string, draw: (query: URLSearchParams) => string | undefined) =>
    backend.serve(path, (query) =>
      remember(drawn, `${path}?${query}`, () => {
        const svg = draw(query);
        return svg === undefined ? missing : drawing(svg);
      }),
    );

  const teams = new Map(teamsOf([...footballLeagues, ...basketballLeagues]).map((team) => [team.id, team]));
  for (const team of teams.values()) serve(logoOf(team), () => drawBadge(team));
  for (const league of [...footballLeagues, ...basketballLeagues])
    serve(leagueLogoOf(league), () => drawLeagueBadge(league));
  serve(picturePaths.portrait, (query) => drawPortrait(personIn(query)));
  serve(picturePaths.player, (query) => {
    const id = query.get("id") ?? "";
    // A player's id is the team's id times 100 plus a number below 100: 1234 belongs to team 12.
    // An unknown team leads to the 404.
    const team = teams.get(Math.floor(Number(id) / 100));
    return team && drawPlayer(id, team);
  });
  serve(picturePaths.cover, (query) =>
    drawCover({
      topic: query.get("topic") ?? "",
      sport: sportIn(query),
      shape: query.get("shape") ?? "",
      look: Number(query.get("look")),
    }),
  );
  // Team ids that are not known are dropped by flatMap, so the scene may get fewer teams than were
  // asked for. A host is passed along when the query has an id.
  serve(picturePaths.scene, (query) =>
    drawScene({
      sport: sportIn(query),
      teams: (query.get("teams") ?? "").split(",").flatMap((id): Team | [] => teams.get(Number(id)) ?? []),
      host: query.has("id") ? personIn(query) : undefined,
    }),
  );
  // A missing hue, width or height arrives as 0, because Number(null) is 0.
  serve(picturePaths.poster, (query) =>
    drawPoster({
      title: query.get("title") ?? "",
      text: query.get("text") ?? "",
      art: artIn(query),
      hue: Number(query.get("hue")),
      width: Number(query.get("width")),
      height: Number(query.get("height")),
    }),
  );
  serve(picturePaths.menu, (query) => drawMenuPicture(artIn(query), Number(query.get("hue"))));
  serve(picturePaths.animation, (query) => drawAnimation(sportIn(query)));
}

const artIn = (query: URLSearchParams) => query.get("art") as ClipArt;
/**
 * Anything but "2", a missing value included, counts as sport 1.
 */
const sportIn = (query: URLSearchParams) => (query.get("sport") === "2" ? 2 : 1);
const personIn = (query: URLSearchParams) => ({
  id: query.get("id") ?? "",
  hasLongHair: query.get("hair") === "long",
});
