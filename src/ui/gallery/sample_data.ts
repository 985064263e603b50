/** About ten times as long as what usually stands there. */
export const longText =
  "本场比赛双方近期状态出色，主队近十场赢下七场，客队则在过去五个客场保持不败，交锋记录中多场比赛打出大比分，值得期待。";

/** A picture that a server might send. */
export const crest = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 40"><path d="M5 5h30v16q0 10-15 16Q5 31 5 21z" fill="#2f6fd6"/><path d="M20 5h15v16q0 10-15 16z" fill="#f2b632"/><circle cx="20" cy="17" r="6" fill="#fff"/></svg>',
)}`;

export interface SampleMatch {
  id: number;
  league: string;
  time: string;
  home: string;
  away: string;
  score: [number, number];
  isPlaying: boolean;
}

const towns = ["江岸", "云岭", "海门", "松原", "白石", "南浦", "金湾", "青禾", "北屿", "长亭"];
const suffixes = ["联队", "竞技", "流浪者", "城", "勇士"];
const leagues = ["超级联赛", "甲级联赛", "沿海杯", "冠军联赛"];

const pick = <T>(list: readonly T[], number: number) => list[number % list.length]!;

export const sampleMatch = (id: number): SampleMatch => ({
  id,
  league: pick(leagues, id * 7),
  time: `${String(10 + (id % 13)).padStart(2, "0")}:${pick(["00", "30", "45"], id)}`,
  home: pick(towns, id * 3) + pick(suffixes, id),
  away: pick(towns, id * 3 + 1 + (id % 7)) + pick(suffixes, id + 2),
  score: [id % 4, (id * 5) % 3],
  isPlaying: id % 3 === 0,
});
