import type { BasketballTrendModel } from "../basketball_match_detail.ts";

export interface TrendPoint {
  x: number;
  /** Above 0 for the away team. */
  y: number;
}

/** The leads of each period as the record writes them; none when it can't be read. */
function readPeriods(data: string): number[][] {
  try {
    const periods: unknown = JSON.parse(data);
    if (!Array.isArray(periods)) return [];
    return periods.map((leads) => (Array.isArray(leads) ? leads.map(readLead) : []));
  } catch {
    return [];
  }
}

const readLead = (lead: unknown) => (/^[+-]?\d+$/.test(String(lead)) ? Number(lead) : 0);

/** The run of the match in pieces: between them stands what hasn't been played. */
export function trendPieces({ count, per, data }: BasketballTrendModel): TrendPoint[][] {
  const pieces: TrendPoint[][] = [[{ x: 0, y: 0 }]];
  readPeriods(data)
    .slice(0, count)
    .forEach((leads, period) => {
      for (let place = 0; place < per; place++) {
        const lead = leads[place];
        if (lead === undefined) pieces.push([]);
        else pieces.at(-1)!.push({ x: per * period + place + 1, y: -lead || 0 });
      }
    });
  return pieces.filter((piece) => piece.length > 0);
}
