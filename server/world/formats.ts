import { Dice } from "./dice.ts";
import { basketballLeagues, type League, type Team } from "./leagues.ts";
import { endOf, type Match } from "./match.ts";
import { PlayIn } from "./play_in.ts";
import { remember } from "./remember.ts";
import { everybodyMeets, type Format, type Pair, pairsOfRound } from "./season.ts";
import { type TableRow, tableOf } from "./tables.ts";
import { type Entrant, Tree, type TreeRound } from "./tree.ts";

/** A competition with what its pages need to know besides who plays. */
interface CompetitionFormat extends Format {
  /** How often everybody meets everybody, where there is a table of the whole season. */
  meetings?: number;
  /** Each has a table of its own: the groups of a cup, the conferences of a league, or just the league. */
  groups: { name: string; teams: Team[] }[];
  trees: Tree[];
}

/** Makes the format for the teams in the order in which they were drawn. */
type MakeFormat = (teams: Team[], league: League) => CompetitionFormat;

const formats = new Map<string, CompetitionFormat>();

/** Who meets whom is drawn anew for each season; all else is the same in each. */
export const formatOf = (league: League, season = 0): CompetitionFormat =>
  remember(formats, `${league.id} ${season}`, () =>
    (special[league.name] ?? simpleLeague)(drawTeams(league, season), league),
  );

/** From how many neighbours one draws where teams of one country shall not meet at once. */
const pots: Record<string, number> = { 欧冠: 16, 亚冠精英: 4 };

function drawTeams({ id, name, teams }: League, season: number): Team[] {
  const dice = new Dice("draw", id, season);
  const size = pots[name] ?? teams.length;
  const starts = teams.map((_, index) => index).filter((index) => index % size === 0);
  return starts.flatMap((start) => dice.shuffle(teams.slice(start, start + size)));
}

/** A small league has a season as long as a large one, in which everybody meets more often. */
function simpleLeague(teams: Team[], league: League): CompetitionFormat {
  const { name } = league;
  const rounds = basketballLeagues.includes(league) ? 60 : 46;
  const meetings = 2 * Math.floor(rounds / (2 * (teams.length - 1)));
  return { ...everybodyMeets(teams, meetings), meetings, groups: [{ name, teams }], trees: [] };
}

/** Three rounds and a match for third place. */
function smallCup(teams: Team[]): CompetitionFormat {
  const tree = new Tree(
    "淘汰赛",
    [
      { name: "1/4决赛", step: 0, matches: 1 },
      { name: "半决赛", step: 2, matches: 1 },
      { name: "决赛", step: 4, matches: 1 },
    ],
    () => teams.map((team) => ({ team, since: 0 })),
    true,
  );
  return { steps: 6, groups: [], trees: [tree], pairs: pairsOfTrees([tree]) };
}

/** By the names of the leagues; all others are played as a league. */
const special: Record<string, MakeFormat> = {
  // Sixteen groups until the new year, then a tree of 32.
  欧冠: (teams) => {
    const groupSteps = [2, 4, 6, 8, 10, 12];
    const groups = Array.from({ length: 16 }, (_, group) => ({
      name: letter(group),
      teams: teams.filter((_, index) => index % 16 === group),
    }));
    const tree = new Tree(
      "淘汰赛",
      [
        { name: "1/16决赛", step: 14, matches: 1 },
        { name: "1/8决赛", step: 16, matches: 1 },
        { name: "1/4决赛", step: 18, matches: 1 },
        { name: "半决赛", step: 20, matches: 1 },
        { name: "决赛", step: 22, matches: 1 },
      ],
      (played) => {
        const matches = groupSteps.flatMap(played);
        const tables = groups.map(({ name, teams }) => {
          const own = matches.filter(({ group }) => group === name);
          return entrantsOf(name, tableOf(teams, own), Math.max(...own.map(endOf)));
        });
        // The winner of a group meets the second of its neighbour; two of one group can meet only in the final.
        const halfOf = (first: number) =>
          tables.flatMap((_, group) =>
            group % 2 === 0 ? [tables[group + first]![0]!, tables[group + 1 - first]![1]!] : [],
          );
        return [...halfOf(0), ...halfOf(1)];
      },
    );
    return {
      steps: 24,
      groups,
      trees: [tree],
      pairs: (step, played) =>
        groupSteps.includes(step) ? groupPairs(groups, groupSteps.indexOf(step)) : tree.pairs(step, played),
    };
  },
  // All ties but the final have two matches; the first round is a stage of its own.
  亚冠精英: (teams) => {
    const first: TreeRound = { name: "附加赛", step: 0, matches: 2 };
    const drawn = teams.map(
      (_, index) => teams[index % 2 === 0 ? index / 2 : teams.length - (index + 1) / 2]!,
    );
    const playOff = new Tree("附加赛", [first], () => drawn.map((team) => ({ team, since: 0 })));
    const tree = new Tree(
      "淘汰赛",
      [
        { name: "1/4决赛", step: 8, matches: 2 },
        { name: "半决赛", step: 16, matches: 2 },
        { name: "决赛", step: 24, matches: 1 },
      ],
      (played) => playOff.winners(played),
    );
    return { steps: 26, groups: [], trees: [playOff, tree], pairs: pairsOfTrees([playOff, tree]) };
  },
  "100城杯": smallCup,
  洲际杯: smallCup,
  // A season, the play-in for the last two places of each conference, and series of seven.
  NBA: (teams) => {
    const meetings = 3;
    const season = everybodyMeets(teams, meetings);
    const groups = ["东部", "西部"].map((name, index) => ({
      name,
      teams: teams.filter((team) => eastern.some((city) => team.name.startsWith(city)) === (index === 0)),
    }));
    // Everybody rests for a step before it goes on.
    const end = season.steps + 1;
    const tablesAfter = (played: (step: number) => Match[]) => {
      const matches = Array.from({ length: season.steps }, (_, step) => played(step)).flat();
      const since = Math.max(...played(season.steps - 1).map(endOf));
      return groups.map(({ name, teams }) => entrantsOf(name, tableOf(teams, matches), since));
    };
    const playIn = new PlayIn(end, tablesAfter);
    const tree = new Tree(
      "季后赛",
      [
        { name: "首轮", step: end + 4, matches: 7 },
        { name: "分区半决赛", step: end + 12, matches: 7 },
        { name: "分区决赛", step: end + 20, matches: 7 },
        { name: "总决赛", step: end + 28, matches: 7 },
      ],
      (played) =>
        tablesAfter(played).flatMap((table, conference) => {
          const seeds = [...table.slice(0, 6), ...playIn.winners(conference, played)];
          return [0, 7, 3, 4, 1, 6, 2, 5].map((place) => seeds[place]!);
        }),
    );
    return {
      steps: end + 36,
      meetings,
      groups,
      trees: [tree],
      pairs: (step, played) => {
        if (step < season.steps) return season.pairs(step, played);
        return step < end + 4 ? playIn.pairs(step, played) : tree.pairs(step, played);
      },
    };
  },
};

const eastern =
  "波士顿 密尔沃基 纽约 芝加哥 迈阿密 费城 克利夫兰 底特律 亚特兰大 奥兰多 多伦多 印第安纳 夏洛特 华盛顿 匹兹堡".split(
    " ",
  );

const letter = (index: number) => String.fromCharCode(65 + index);

const entrantsOf = (group: string, table: TableRow[], since: number): Entrant[] =>
  table.map(({ team }, index) => ({ team, since, seed: `${group}${index + 1}` }));

const groupPairs = (groups: CompetitionFormat["groups"], round: number): Pair[] =>
  groups.flatMap(({ name, teams }) =>
    pairsOfRound(teams, round).map((pair) => ({ ...pair, group: name, round: `小组赛第${round + 1}轮` })),
  );

const pairsOfTrees =
  (trees: Tree[]): Format["pairs"] =>
  (step, played) =>
    trees.flatMap((tree) => tree.pairs(step, played));
