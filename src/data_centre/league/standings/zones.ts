import { isHexColorText, parseHexColor } from "../../../ui/format/colour.ts";
import type { QualifyingZoneModel } from "../standing_models.ts";

interface ZoneOfRank {
  /** White outside of any zone. */
  colour: string;
  /** On the first row of a zone. */
  tag?: { text: string; colour: string };
  /** A zone begins with this row, or the one above ended one. */
  isBoundary: boolean;
}

const white = "#ffffff";

/** What the zones of a football table say of a rank. Where several hold it, the last one counts. */
export function zoneOfRank(rank: number, zones: readonly QualifyingZoneModel[]): ZoneOfRank {
  const around = zones.findLast(({ beginRank, endRank }) => beginRank <= rank && rank <= endRank);
  const begun = zones.findLast(({ beginRank }) => beginRank === rank);
  return {
    colour: parseHexColor(around?.color),
    tag: begun?.leagueName ? { text: begun.leagueName, colour: parseHexColor(begun.tagColor) } : undefined,
    isBoundary: zones.some(({ beginRank, endRank }) => beginRank === rank || endRank + 1 === rank),
  };
}

const isWhite = (colour: string): boolean => colour.toLowerCase() === white;

/** The background of a row: a touch of the zone's own colour, mixed here because Chromium 109 knows no `color-mix`. */
export function tintOf(colour: string): string {
  const digits = colour.length === 4 ? colour.replace(/\w/g, "$&$&") : colour;
  const parts = digits.match(/\w\w/g)!.map((pair) => Number.parseInt(pair, 16));
  const [alpha = 255] = parts.splice(3);
  return `rgb(${parts.map((part) => Math.round(255 - ((255 - part) * 0.06 * alpha) / 255)).join(" ")})`;
}

/** The line above a row, as a border. */
export const lineAbove = ({ colour, isBoundary }: ZoneOfRank): string =>
  isBoundary ? `1px solid ${colour}` : `0.5px solid ${isWhite(colour) ? "#efefef" : white}`;

/** Basketball zones name full colours of six digits, with or without "#". */
export function basketballColour(text: string, otherwise: string): string {
  const colour = `#${text.replaceAll("#", "")}`;
  return colour.length === 7 && isHexColorText(colour) ? colour : otherwise;
}
