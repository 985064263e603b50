import { goalKinds } from "../../list/event_kinds.ts";
import { cameOn, type FootballEventModel, wentOff } from "./football_live_models.ts";

/** What one player did. */
export interface EventTimelineEntryModel {
  /** As in `event_kinds.ts`. */
  kindCode: number;
  name: string;
}

/** All that happened in one minute, or the end of a period, on whose sides nothing stands. */
export interface EventTimelineRowModel {
  /** The minute, or what the end of the period says. */
  timeKey: string;
  homeEntries: EventTimelineEntryModel[];
  guestEntries: EventTimelineEntryModel[];
}

export const isPeriodMark = ({ homeEntries, guestEntries }: EventTimelineRowModel): boolean =>
  homeEntries.length + guestEntries.length === 0;

/** The minutes in the order in which they first come, with the ends of the periods between them. */
export function timelineRowsOf(events: readonly FootballEventModel[]): EventTimelineRowModel[] {
  const rows: EventTimelineRowModel[] = [];
  const minutes = new Map<string, EventTimelineRowModel>();
  const addRow = (timeKey: string) => {
    const row: EventTimelineRowModel = { timeKey, homeEntries: [], guestEntries: [] };
    rows.push(row);
    return row;
  };
  for (const event of events) {
    const { playerCh, halfScore, eventTime, isHome } = event;
    if (playerCh === "") {
      if (halfScore !== "") addRow(halfScore);
      continue;
    }
    const row = minutes.get(eventTime) ?? addRow(eventTime);
    minutes.set(eventTime, row);
    (isHome === 1 ? row.homeEntries : row.guestEntries).push(...entriesOf(event));
  }
  return rows;
}

function entriesOf({ playerCh, kind }: FootballEventModel): EventTimelineEntryModel[] {
  const names = playerCh.split(/[↑↓]/).filter(Boolean);
  const isSubstitution = playerCh.includes("↓") || (playerCh.includes("↑") && names.length === 2);
  return names.map((name, index) => ({
    name,
    kindCode: !isSubstitution ? kind : index === 0 ? cameOn : wentOff,
  }));
}

const onlyGoals = (entries: EventTimelineEntryModel[]) =>
  entries.filter(({ kindCode }) => goalKinds.includes(kindCode));

/** The goals alone; the ends of the periods stay between them. */
export const goalRowsOf = (rows: readonly EventTimelineRowModel[]): EventTimelineRowModel[] =>
  rows
    .map((row) => ({
      row,
      goals: { ...row, homeEntries: onlyGoals(row.homeEntries), guestEntries: onlyGoals(row.guestEntries) },
    }))
    .filter(({ row, goals }) => isPeriodMark(row) || !isPeriodMark(goals))
    .map(({ goals }) => goals);
