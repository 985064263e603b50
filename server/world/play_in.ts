import type { Team } from "./leagues.ts";
import { endOf, type Match } from "./match.ts";
import type { Pair } from "./season.ts";
import type { Entrant } from "./tree.ts";

type Played = (step: number) => Match[];

/**
 * Decides on the last two places of each conference in the play-offs: the seventh meets the eighth for the one, and who
 * loses has another try against the better of the ninth and tenth.
 */
export class PlayIn {
  static readonly round = "附加赛";

  constructor(
    private readonly step: number,
    /** The table of each conference at the end of the season. */
    private readonly tables: (played: Played) => Entrant[][],
  ) {}

  pairs(step: number, played: Played): Pair[] {
    if (step !== this.step && step !== this.lastStep) return [];
    return this.tables(played).flatMap((table, conference) => {
      if (step === this.step) {
        const [seventh, eighth, ninth, tenth] = table.slice(6) as [Entrant, Entrant, Entrant, Entrant];
        return [pair(seventh, eighth, 2 * conference), pair(ninth, tenth, 2 * conference + 1)];
      }
      const [upper, lower] = this.matchesIn(this.step, conference, played);
      return pair(entrant(upper!, loserOf), entrant(lower!, winnerOf), 2 * conference);
    });
  }

  /** There is a step to rest between the two. */
  private get lastStep(): number {
    return this.step + 2;
  }

  winners(conference: number, played: Played): Entrant[] {
    const [upper] = this.matchesIn(this.step, conference, played);
    const [last] = this.matchesIn(this.lastStep, conference, played);
    return [entrant(upper!, winnerOf), entrant(last!, winnerOf)];
  }

  private matchesIn(step: number, conference: number, played: Played): Match[] {
    return played(step)
      .filter(({ tie }) => tie && Math.floor(tie.place / 2) === conference)
      .sort((a, b) => a.tie!.place - b.tie!.place);
  }
}

const winnerOf = ({ home, away, course: { final } }: Match): Team => (final.home > final.away ? home : away);
const loserOf = (match: Match): Team => (winnerOf(match) === match.home ? match.away : match.home);
const entrant = (match: Match, who: (match: Match) => Team): Entrant => ({
  team: who(match),
  since: endOf(match),
});

const pair = (home: Entrant, away: Entrant, place: number): Pair => ({
  home: home.team,
  away: away.team,
  round: PlayIn.round,
  tie: { place, homeSince: home.since, awaySince: away.since, homeSeed: home.seed, awaySeed: away.seed },
});
