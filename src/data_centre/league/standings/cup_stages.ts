/*
 * Sorts the stages of a football competition into those to choose from and those shown as tables.
 * Each stage is first stripped of what can't be shown, and dropped if nothing is left. Group
 * stages then give only tables, while the others can be chosen.
 */
import { hasMatches, hasTeam, type KnockoutBracketModel } from "../../bracket/bracket_model.ts";
import type { ScheduleMatchModel } from "../../schedule_models.ts";
import type {
  ConferenceStandingRowModel,
  CupStandingModel,
  QualifyingZoneModel,
  StandingGroupModel,
} from "../standing_models.ts";

/** A part of a competition with what there is to show of it. */
export interface CupStage {
  name: string;
  /**
   * Null also when a tree came without matches or without teams.
   */
  road: KnockoutBracketModel | null;
  /**
   * Those of all parts of the stage, one part after the other.
   */
  matches: ScheduleMatchModel[];
  groups: StandingGroupModel[];
}

export interface StandingTableSection {
  /**
   * May be empty; then no heading is shown.
   */
  stage: string;
  /** Above the names of the teams. */
  label: string;
  rows: ConferenceStandingRowModel[];
  zones: QualifyingZoneModel[];
}

export interface StandingContent {
  /** Those to choose from, above the tables. */
  stages: CupStage[];
  sections: StandingTableSection[];
  introduction: string;
}

/** What the standings of a football season show. */
export function standingContent({ stages: given, introduce }: CupStandingModel): StandingContent {
  // Trees and groups are emptied out before the filter, so a stage with only a blank tree and
  // tables without rows disappears.
  const stages = given
    .map(({ name, road, parts }) => ({
      name: name.trim(),
      road: hasMatches(road) && hasTeam(road) ? road : null,
      matches: parts.flatMap(({ matches }) => matches),
      groups: parts.flatMap(({ standingList }) => standingList).filter(({ rows }) => rows.length > 0),
    }))
    .filter(({ road, matches, groups }) => road || matches.length > 0 || groups.length > 0);
  const ofGroups = stages.filter(isOfGroups);
  // With 小组赛 and a knockout stage, only the tables of 小组赛 are shown, and the knockout stage is
  // left to choose. If no stage is of groups, the tables of all stages are shown, so a stage with
  // a tree and tables appears in both lists.
  const tables = ofGroups.length > 0 ? ofGroups : stages;
  return {
    stages: stages.filter((stage) => !isOfGroups(stage)),
    sections: tables.flatMap(sectionsOf),
    introduction: introduce,
  };
}

/**
 * Needs tables in any case. The name 小组赛 then suffices, even beside matches; under another name
 * the tables must be all there is.
 */
const isOfGroups = ({ name, road, matches, groups }: CupStage): boolean =>
  groups.length > 0 && (name.includes("小组赛") || (!road && matches.length === 0));

/**
 * A single group is headed 球队 whatever its name; of several, each shows its own name, or 球队 if
 * that is blank.
 */
const sectionsOf = ({ name, groups }: CupStage): StandingTableSection[] =>
  groups.map(({ groupName, rows, qualifying }) => ({
    stage: name,
    label: (groups.length > 1 && groupName.trim()) || "球队",
    rows,
    zones: qualifying,
  }));
