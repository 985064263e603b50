import { type FootballEventModel, fetchMatchEvents } from "../live/football_live_models.ts";
import { RunningTabController } from "../running_tab_controller.ts";
import { type FootballLineupModel, fetchMatchLineup } from "./lineup_models.ts";
import { formationRows } from "./lineup_texts.ts";

/** Whose line-ups are shown: those of this match or of the teams' previous ones. */
export const MatchLineupSessionType = { current: "current", prev: "prev" } as const;
export type MatchLineupSessionType = (typeof MatchLineupSessionType)[keyof typeof MatchLineupSessionType];

const isPublished = ({ home, guest }: FootballLineupModel) =>
  formationRows(home).length > 0 || formationRows(guest).length > 0;

/** Who plays in a football match, and who is missing. */
export class FootballLineupController extends RunningTabController {
  readonly lineup = this.loadedBy(fetchMatchLineup);
  private readonly matchEvents = this.loadedBy(fetchMatchEvents);
  private chosen: MatchLineupSessionType | undefined;

  /** Until this match's line-up is out, the previous one stands in for it, unless the user has chosen. */
  get session(): MatchLineupSessionType {
    const { data } = this.lineup;
    const standsIn = data && !isPublished(data.current) && isPublished(data.previous);
    return this.chosen ?? (standsIn ? MatchLineupSessionType.prev : MatchLineupSessionType.current);
  }

  selectSession(session: MatchLineupSessionType): void {
    this.chosen = session;
    this.notify();
  }

  get shown(): FootballLineupModel | undefined {
    const { data } = this.lineup;
    return this.session === MatchLineupSessionType.prev ? data?.previous : data?.current;
  }

  /** What has happened in the match whose line-ups are shown. Of the previous matches nothing is known. */
  get events(): readonly FootballEventModel[] {
    return this.session === MatchLineupSessionType.prev ? [] : (this.matchEvents.data ?? []);
  }
}
