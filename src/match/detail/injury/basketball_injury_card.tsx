/*
 * Shows who is missing from a basketball match in two columns, the guests on the left in the first
 * team's colour and the home team on the right in the second's. Each column turns its players into
 * rows, or shows a placeholder when it has none. The codes in a player's data are looked up in the
 * tables at the end, and both lookups have a fallback for codes they don't hold.
 */
import { TitledCard } from "../cards/card.tsx";
import { PlayerRow, TwoColumns } from "../cards/player_row.tsx";
import { firstTeamColour, secondTeamColour } from "../cards/side_colours.ts";
import type { SideFacts } from "../match_facts.ts";
import { AbsenceIcon } from "./absence_icon.tsx";
import type { BasketballInjuryModel, MatchLineupPersonModel } from "./basketball_injury_models.ts";
import { NoInjuryPlaceholder } from "./no_injury_placeholder.tsx";

/**
 * One player in either team is enough, and the other column then shows its placeholder. A true
 * result also rules out null for the caller.
 */
export const hasInjuries = (injuries: BasketballInjuryModel | null): injuries is BasketballInjuryModel =>
  injuries !== null && injuries.homeTeamInfo.length + injuries.awayTeamInfo.length > 0;

interface TwoTeamListViewProps {
  sides: readonly [SideFacts, SideFacts];
  injuries: BasketballInjuryModel;
}

/** Who is injured or suspended in a basketball match, the away team on the left. */
export const TwoTeamListView = ({ sides, injuries }: TwoTeamListViewProps) => (
  <TitledCard title="伤停信息" sides={sides}>
    <TwoColumns
      left={<Column players={injuries.awayTeamInfo} isAway />}
      right={<Column players={injuries.homeTeamInfo} />}
    />
  </TitledCard>
);

const Column = ({ players, isAway = false }: { players: MatchLineupPersonModel[]; isAway?: boolean }) =>
  players.length === 0 ? (
    <NoInjuryPlaceholder isAway={isAway} />
  ) : (
    players.map(({ playerName, shirtNumber, position, type, reason }, index) => (
      <PlayerRow
        // biome-ignore lint/suspicious/noArrayIndexKey: nothing else tells two players without a name apart
        key={index}
        colour={isAway ? firstTeamColour : secondTeamColour}
        number={shirtNumber}
        name={playerName}
        mark={<AbsenceIcon asset={icons[type] ?? ""} />}
        details={`${positionNames.get(position) ?? "未知"} ${reason}`}
      />
    ))
  );

/**
 * Found by a player's type. Other types give an empty asset, for which AbsenceIcon draws nothing.
 */
const icons: Record<number, string> = {
  1: "assets/images/match/event/match_event_treat.png",
  2: "assets/images/match/event/match_event_injury.png",
};

/**
 * Codes must match exactly; others read "未知" in front of the reason.
 */
const positionNames = new Map([
  ["C", "中锋"],
  ["SF", "小前锋"],
  ["PF", "大前锋"],
  ["SG", "得分后卫"],
  ["PG", "组织后卫"],
  ["F", "前锋"],
  ["G", "后卫"],
]);
