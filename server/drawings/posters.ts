import { type ClipArt, place } from "./clip_art.ts";

const font = 'font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,sans-serif"';

export interface Poster {
  title: string;
  text: string;
  art: ClipArt;
  /** Of its ground, in degrees. */
  hue: number;
  width: number;
  height: number;
}

/** A few words and one drawing, which stands beside them on a banner and above them on a tall picture. */
export function drawPoster({ title, text, art, hue, width, height }: Poster): string {
  const isBanner = width > 2 * height;
  const middle = isBanner ? { x: width - height * 0.6, y: height / 2 } : { x: width / 2, y: height * 0.35 };
  const drawn = isBanner ? height * 0.8 : Math.min(width * 0.55, height * 0.4);
  const size = isBanner ? (text ? 18 : 22) : width * 0.12;
  const [x, y] = isBanner ? [20, text ? height * 0.46 : height / 2 + 8] : [width / 2, height * 0.7];
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
<linearGradient id="ground"><stop stop-color="hsl(${hue} 62% 40%)"/><stop offset="1" stop-color="hsl(${hue + 24} 66% 56%)"/></linearGradient>
<path fill="url(#ground)" d="M0 0h${width}v${height}H0z"/>
<g fill="none" stroke="#fff" stroke-opacity=".22" stroke-width="2"><circle cx="${middle.x}" cy="${middle.y}" r="${drawn * 0.6}"/>${isBanner ? `<path d="M${middle.x} 0v${height}"/>` : ""}</g>
${place(art, { ...middle, width: drawn, turn: 8 })}
<g fill="#fff" ${font} text-anchor="${isBanner ? "start" : "middle"}"><text x="${x}" y="${y}" font-size="${size}" font-weight="700">${escapeXml(title)}</text>
<text x="${x}" y="${y + size * 1.2}" font-size="${isBanner ? 12 : size * 0.5}" opacity=".85">${escapeXml(text)}</text></g></svg>`;
}

const escapeXml = (text: string) => text.replace(/[<&]/g, (sign) => `&#${sign.charCodeAt(0)};`);

/** An entry of a menu: a drawing in a soft square. */
export const drawMenuPicture = (art: ClipArt, hue: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><rect width="40" height="40" rx="13" fill="hsl(${hue} 80% 91%)"/>
${place(art, { x: 20, y: 20, width: 27 })}</svg>`;
