import type { Team } from "./leagues.ts";

export const logoOf = ({ id }: Team) => `/demo/logo/${id}.svg`;

export const portraitPicture = "/demo/portrait.svg";

/** Of an expert, a player or whoever else has a number. */
export const portraitOf = ({ id }: { id: number | string }) => `${portraitPicture}?id=${id}`;

/** Neighbouring numbers get colours far apart on the wheel. */
const hue = (id: number) => Math.round(id * 137.5) % 360;

const patterns = [
  '<path d="M32 0h32v64H32z"/>',
  '<path d="M0 24h64v18H0z"/>',
  '<path d="M0 0h14v64H0zM25 0h14v64H25zM50 0h14v64H50z"/>',
  '<path d="M0 46 46 0h18L0 64z"/>',
];

/** A shield in the team's colours with the first character of its name. */
export function drawLogo({ id, name }: Team): string {
  const shield = "M32 3 58 9v24c0 14-10 22-26 28C16 55 6 47 6 33V9z";
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">
<clipPath id="s"><path d="${shield}"/></clipPath>
<g clip-path="url(#s)"><path fill="hsl(${hue(id)} 62% 36%)" d="M0 0h64v64H0z"/>
<g fill="hsl(${hue(id + 3)} 58% 42%)">${patterns[id % patterns.length]}</g></g>
<path d="${shield}" fill="none" stroke="#fff" stroke-width="2.5"/>
<text x="32" y="41" text-anchor="middle" font-size="27" font-weight="700" font-family="sans-serif" fill="#fff">${[...name][0]}</text>
</svg>`;
}

const hair = [
  "M19 27c0-22 26-22 26 0-4-8-22-8-26 0z",
  "M18 30c-3-26 32-26 28 0-2-10-9-11-14-11s-12 1-14 11z",
  "M19 25c2-18 24-19 27-1-9 0-12-6-15-6-4 3-8 6-12 7z",
];

export function drawPortrait(number: number): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64">
<path fill="hsl(${hue(number)} 55% 82%)" d="M0 0h64v64H0z"/>
<path fill="hsl(${hue(number + 2)} 45% 40%)" d="M8 64c0-14 10-19 24-19s24 5 24 19z"/>
<path fill="#e8b48f" d="M26 38h12v10c-3 4-9 4-12 0z"/><ellipse cx="32" cy="29" rx="12" ry="14" fill="#f3c9a5"/>
<path fill="#33261f" d="${hair[number % hair.length]}"/>
<path d="M27 35c3 3 7 3 10 0" fill="none" stroke="#a5674a" stroke-width="1.5" stroke-linecap="round"/>
<g fill="#33261f"><circle cx="27" cy="29" r="1.5"/><circle cx="37" cy="29" r="1.5"/></g>
</svg>`;
}

/** The page that follows a match on a drawn pitch: here every match has the same ball. */
export const animationPage = "/demo/animation.svg";

export const drawAnimation = () => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 375 211">
<path fill="#3d8b4f" d="M0 0h375v211H0z"/>
<path fill="#479a5a" d="M0 0h47v211H0zM94 0h47v211H94zM188 0h47v211h-47zM282 0h47v211h-47z"/>
<path fill="none" stroke="#fff" stroke-width="2" d="M14 12h347v187H14zM187.5 12v187M14 56h52v99H14M361 56h-52v99h52"/>
<circle cx="187.5" cy="105.5" r="28" fill="none" stroke="#fff" stroke-width="2"/>
<circle r="5" fill="#fff" stroke="#222"><animateMotion dur="12s" repeatCount="indefinite"
path="M187 105 120 60 70 140 150 170 260 90 330 50 345 105 300 150 220 60z"/></circle>
</svg>`;

/** Invites to the ranking of the experts. */
export const banner = "/demo/banner.svg";

export const drawBanner = () => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 359 72">
<linearGradient id="b"><stop stop-color="#b3202f"/><stop offset="1" stop-color="#f0734f"/></linearGradient>
<path fill="url(#b)" d="M0 0h359v72H0z"/>
<g fill="#fff" font-family="sans-serif"><text x="20" y="33" font-size="18" font-weight="700">昨天谁看得最准？</text>
<text x="20" y="54" font-size="12" opacity=".85">看看专家战绩榜</text>
<g opacity=".9"><path d="M268 40h22v32h-22zM292 24h22v48h-22zM316 48h22v24h-22z"/></g></g>
</svg>`;

/** What an expert gives to those who have bought something. */
export const activityPicture = "/demo/activity.svg";

export const drawActivity = () => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 280 300">
<linearGradient id="a" x2="0" y2="1"><stop stop-color="#f0734f"/><stop offset="1" stop-color="#b3202f"/></linearGradient>
<rect width="280" height="300" rx="20" fill="url(#a)"/><rect x="24" y="104" width="232" height="112" rx="12" fill="#fff3e3"/>
<g text-anchor="middle" font-family="sans-serif"><text x="140" y="66" font-size="26" font-weight="700" fill="#fff">购买专享礼</text>
<text x="140" y="170" font-size="34" font-weight="700" fill="#b3202f">专家礼券</text>
<rect x="60" y="236" width="160" height="40" rx="20" fill="#ffd27a"/>
<text x="140" y="262" font-size="16" font-weight="700" fill="#7c3d35">去看看</text></g></svg>`;

/** What a headline is about. */
export type Topic =
  | "preview"
  | "goal"
  | "late"
  | "comeback"
  | "win"
  | "draw"
  | "save"
  | "card"
  | "injury"
  | "transfer"
  | "table"
  | "relegation"
  | "title"
  | "streak"
  | "schedule"
  | "training"
  | "youth"
  | "coach"
  | "fans"
  | "tactics"
  | "odds"
  | "numbers"
  | "rain";

/** Stands over articles and videos. */
export const coverPicture = "/demo/cover.svg";

/** `id` makes the pictures of one topic differ. */
export const coverOf = (
  topic: Topic,
  id: number,
  { sport = 1, shape = "landscape" }: { sport?: 1 | 2; shape?: "landscape" | "portrait" } = {},
) => `${coverPicture}?${new URLSearchParams({ topic, id: String(id), sport: String(sport), shape })}`;

const coverSizes: Record<string, [width: number, height: number]> = {
  portrait: [150, 200],
  landscape: [150, 100],
};

/** A pitch in the evening, from a different seat each time. */
export function drawCover(id: number, shape: string): string {
  const [width, height] = coverSizes[shape] ?? [150, 100];
  const horizon = height * 0.45;
  const ball = 30 + ((id * 37) % 90);
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">
<linearGradient id="s" x2="0" y2="1"><stop stop-color="hsl(${hue(id)} 50% 24%)"/><stop offset="1" stop-color="hsl(${hue(id) + 40} 60% 58%)"/></linearGradient>
<path fill="url(#s)" d="M0 0h${width}v${horizon}H0z"/><path fill="#2f7d45" d="M0 ${horizon}h${width}V${height}H0z"/>
<g fill="none" stroke="#fff" stroke-opacity=".7"><path d="M${width / 2} ${horizon}V${height}"/><ellipse cx="${width / 2}" cy="${(height + horizon) / 2}" rx="34" ry="${(height - horizon) / 4}"/></g>
<path fill="#fff" fill-opacity=".8" d="M14 8h22v9H14zM${width - 36} 8h22v9h-22z"/>
<circle cx="${ball}" cy="${height - 16}" r="6" fill="#fff"/></svg>`;
}
