/*
 * Draws the lead in a basketball match as an SVG area around a middle line. trendPieces turns the
 * trend into runs of points, each run becomes a closed shape against the middle, and all shapes
 * form one path. That path is painted twice, first in blue and then in the brand colour clipped to
 * the upper half, so the colour tells which side of the middle the lead is on.
 */
import { useId } from "react";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { BasketballMatchDetailModel, BasketballTrendModel } from "../basketball_match_detail.ts";
import styles from "./basketball_trend_chart.module.css";
import { type TrendPoint, trendPieces } from "./trend_points.ts";

/** How the lead went, minute by minute, with the away team above. */
export function BasketballTrendChartView({ detail }: { detail: BasketballMatchDetailModel }) {
  const [trend] = detail.appMatchTrends;
  if (!trend) return null;
  return (
    <section className={styles.card}>
      <div className={styles.teams}>
        <TeamLogoImage src={detail.awayTeamLogo} width={23} />
        <TeamLogoImage src={detail.homeTeamLogo} width={23} />
      </div>
      <TrendChartView trend={trend} />
    </section>
  );
}

// In points; the labels stand below and to the right of the chart.
const width = 279;
const height = 88;
const middle = height / 2;

function TrendChartView({ trend }: { trend: BasketballTrendModel }) {
  const id = useId();
  const pieces = trendPieces(trend);
  const end = trend.count * trend.per;
  // The 0 covers a trend without points, where Math.max would give -Infinity. If most stays 0, the
  // Set below leaves a single label, as it treats 0 and -0 as equal.
  const most = Math.max(0, ...pieces.flat().map(({ y }) => Math.abs(y)));
  const x = (value: number) => (end > 0 ? (value / end) * width : 0);
  // With most at 10, a lead of 5 lands at 44 - 22 = 22 and one of -10 at 88, the lower edge.
  const y = (value: number) => middle - (most > 0 ? (value / most) * middle : 0);
  const area = (piece: TrendPoint[]) =>
    `M${x(piece[0]!.x)} ${middle}${piece.map((point) => `L${x(point.x)} ${y(point.y)}`).join("")}L${x(piece.at(-1)!.x)} ${middle}Z`;
  const path = pieces.map(area).join("");
  // Four periods of 12 give 0, 12, 24, 36 and 48, the last shown as FT; with a length of 0 the
  // bounds would all be 0 and their keys would clash.
  const bounds =
    trend.per > 0 ? Array.from({ length: trend.count + 1 }, (_, index) => index * trend.per) : [];
  return (
    <svg className={styles.chart} viewBox="-8 -9 315 126" role="img" aria-label="比分走势">
      <clipPath id={id}>
        <path d={`M0 0H${width}V${middle}H0Z`} />
      </clipPath>
      <path
        className={styles.grid}
        d={`M0 0H${width}V${height}H0ZM0 ${middle}H${width}${bounds.map((bound) => `M${x(bound)} 0V${height}`).join("")}`}
      />
      <path d={path} fill="var(--blue)" />
      <path d={path} fill="var(--brand)" clipPath={`url(#${id})`} />
      {bounds.map((bound) => (
        <text key={bound} x={x(bound)} y={height + 15} textAnchor="middle">
          {bound === end ? "FT" : bound}
        </text>
      ))}
      {[...new Set([most, 0, -most])].map((value) => (
        <text key={value} x={width + 6} y={y(value) + 3.5}>
          {Math.abs(value)}
        </text>
      ))}
    </svg>
  );
}
