import type { League, Team } from "../world/leagues.ts";

/** Neighbouring numbers get colours far apart on the wheel. */
const hue = (id: number) => Math.round(id * 137.5) % 360;

/** What a team plays in. */
export const colourOf = ({ id }: Team) => `hsl(${hue(id)} 62% 36%)`;

const patterns = [
  '<path d="M32 0h32v64H32z"/>',
  '<path d="M0 24h64v18H0z"/>',
  '<path d="M0 0h14v64H0zM25 0h14v64H25zM50 0h14v64H50z"/>',
  '<path d="M0 46 46 0h18L0 64z"/>',
];

/** A shield in the team's colours with the first character of its name. */
export function drawBadge(team: Team): string {
  const { id, name } = team;
  const shield = "M32 3 58 9v24c0 14-10 22-26 28C16 55 6 47 6 33V9z";
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">
<clipPath id="s"><path d="${shield}"/></clipPath>
<g clip-path="url(#s)"><path fill="${colourOf(team)}" d="M0 0h64v64H0z"/>
<g fill="hsl(${hue(id + 3)} 58% 42%)">${patterns[id % patterns.length]}</g></g>
<path d="${shield}" fill="none" stroke="#fff" stroke-width="2.5"/>
<text x="32" y="41" text-anchor="middle" font-size="27" font-weight="700" font-family="sans-serif" fill="#fff">${[...name][0]}</text>
</svg>`;
}

/** A round one in the league's colour. */
export const drawLeagueBadge = ({ name, color }: League): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><circle cx="32" cy="32" r="30" fill="${color}"/>
<circle cx="32" cy="32" r="26" fill="none" stroke="#fff" stroke-width="1.5" opacity=".6"/>
<text x="32" y="${name.length > 2 ? 38 : 40}" text-anchor="middle" font-size="${name.length > 2 ? 17 : 22}" font-weight="700" font-family="sans-serif" fill="#fff">${name.slice(0, 3)}</text></svg>`;
