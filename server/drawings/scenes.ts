import { Dice } from "../world/dice.ts";
import type { Team } from "../world/leagues.ts";
import { drawBadge } from "./badges.ts";
import { place } from "./clip_art.ts";
import { drawPortrait, type Person } from "./portraits.ts";

interface Scene {
  sport: 1 | 2;
  /** Who plays; a host without a match sits in a studio. */
  teams: Team[];
  host?: Person;
}

/** What a camera sees of a live room, or of a match before it begins. */
export function drawScene({ sport, teams, host }: Scene): string {
  const isInStudio = teams.length === 0 && host !== undefined;
  const badges = teams.map((team, index) => {
    const x = (host ? 30 : 150) + index * 190;
    return picture(drawBadge(team), { x, y: 116, width: 120 });
  });
  const versus = `<text x="${host ? 185 : 305}" y="190" text-anchor="middle" font-size="40" font-weight="800" font-style="italic" font-family="sans-serif" fill="#fff">VS</text>`;
  const portrait = host && drawPortrait(host, ["transparent"]);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 640 360">
${isInStudio ? drawStudio(sport, host) : drawStands(sport)}
${badges.join("")}${teams.length > 1 ? versus : ""}
${portrait ? picture(portrait, { x: isInStudio ? 180 : 350, y: 60, width: 300 }) : ""}
${isInStudio ? drawDesk() : ""}</svg>`;
}

const picture = (svg: string, { x, y, width }: { x: number; y: number; width: number }) =>
  svg.replace("<svg", `<svg x="${x}" y="${y}" width="${width}" height="${width}"`);

const grounds = {
  1: { ground: "#3f9a4b", air: "#33475c", lines: "M320 190v170M30 360 96 206h448l66 154" },
  2: { ground: "#c98a4f", air: "#4a3a55", lines: "M320 190v170M30 360 96 206h448l66 154" },
};

/** The crowd far away, and before it the ground on which the streams' matches are played. */
function drawStands(sport: 1 | 2): string {
  const { ground, air, lines } = grounds[sport];
  const dice = new Dice("crowd", sport);
  // One path for all who wear a colour: a phone paints it sooner than as many circles.
  const heads = ["#e9ecf2", "#e03e4e", "#7d8ba1", "#f0c14b", "#54627a"].map((colour) => {
    const places = Array.from(
      { length: 52 },
      () => `M${dice.int(0, 640)} ${66 + dice.int(0, 4) * 23 + dice.int(0, 8)}h0`,
    );
    return `<path stroke="${colour}" d="${places.join("")}"/>`;
  });
  return `<path fill="${air}" d="M0 0h640v360H0z"/><g stroke-width="9" stroke-linecap="round" stroke-opacity=".55">${heads.join("")}</g>
<path fill="${ground}" d="M0 190h640v170H0z"/>
<path fill="#fff" opacity=".08" d="M160 190h64l-40 170H84zM288 190h64l12 170H276zM416 190h64l76 170H456z"/>
<g fill="none" stroke="#fff" stroke-width="4" opacity=".8"><path d="${lines}"/><ellipse cx="320" cy="276" rx="74" ry="26"/></g>`;
}

/** A wall with a board on which moves are explained. */
function drawStudio(sport: 1 | 2, { id }: Person): string {
  const dice = new Dice("studio", id);
  const hue = dice.pick([205, 225, 250, 275, 330, 355, 20]);
  return `<path fill="hsl(${hue} 38% 26%)" d="M0 0h640v360H0z"/>
<path fill="hsl(${hue} 45% 34%)" d="M40 0h70v360H40zM530 0h70v360h-70z"/>
<rect x="130" y="48" width="380" height="210" rx="14" fill="${grounds[sport].ground}"/>
<g fill="none" stroke="#fff" stroke-width="4" opacity=".75"><path d="M320 48v210M130 100h56v106h-56M510 100h-56v106h56"/><circle cx="320" cy="153" r="38"/></g>
${place(sport === 1 ? "soccer-ball" : "basketball", { x: 75, y: 190, width: 74, turn: dice.int(0, 40) })}
${place(dice.pick(["trophy", "sports-medal", "t-shirt", "scarf"]), { x: 565, y: 190, width: 78 })}`;
}

/** As dark as in the streams, where the chat lies above it. */
const drawDesk = () => `<path fill="#2b3242" d="M0 312h640v48H0z"/><path fill="#54607a" d="M0 312h640v8H0z"/>
${place("studio-microphone", { x: 470, y: 282, width: 92, turn: -8 })}`;

/** What is drawn on the ground beside its edge and the line across its middle, seen from above. */
const markings = {
  1: "M14 56h52v99H14M361 56h-52v99h52M159.5 105.5a28 28 0 1 0 56 0 28 28 0 1 0-56 0",
  2: `M14 75h72v61H14M86 83.5a22 22 0 0 1 0 44M14 23.5h37a84 84 0 0 1 0 164H14
M361 75h-72v61h72M289 83.5a22 22 0 0 0 0 44M361 23.5h-37a84 84 0 0 0 0 164h37M165.5 105.5a22 22 0 1 0 44 0 22 22 0 1 0-44 0`,
};

/** The page that follows a match on a drawn pitch. */
export const drawAnimation = (sport: 1 | 2) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 375 211">
<path fill="${grounds[sport].ground}" d="M0 0h375v211H0z"/>
<path fill="#fff" opacity=".08" d="M0 0h47v211H0zM94 0h47v211H94zM188 0h47v211h-47zM282 0h47v211h-47z"/>
<path fill="none" stroke="#fff" stroke-width="2" d="M14 12h347v187H14zM187.5 12v187${markings[sport]}"/>
<circle r="5" fill="${sport === 1 ? "#fff" : "#e8762c"}" stroke="#222"><animateMotion dur="12s" repeatCount="indefinite"
path="M187 105 120 60 70 140 150 170 260 90 330 50 345 105 300 150 220 60z"/></circle>
</svg>`;
