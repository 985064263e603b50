/*
 * Feeds loosely shaped JSON, as a season's standings deliver it, through the models and compares
 * what comes out as plain names, numbers and texts. Nothing is rendered: each test stops at the
 * function that a view would read from. The cases cover football cups and leagues, single matches,
 * the colours of zones, basketball rows and the order of play-off stages. Much of the input is
 * broken on purpose, with "?", null or an object where a list belongs, so dropping bad entries
 * without throwing is part of what is expected.
 */
import { expect, test } from "vitest";
import { BracketItemModel } from "../../bracket/basketball_items.ts";
import { BasketballRankRow } from "../basketball_models.ts";
import { CupStandingModel, parseScheduleMatches, QualifyingZoneModel } from "../standing_models.ts";
import { bracketStages } from "./bracket_stages.ts";
import { standingContent } from "./cup_stages.ts";
import { rankCells } from "./rank_texts.ts";
import { basketballColour, tintOf, zoneOfRank } from "./zones.ts";

/**
 * Ranks follow the order of the names, from 1. Without any team the table keeps its name but has
 * no rows, which is how the last case gets a group to leave out.
 */
const table = (groupName: string, ...teams: string[]) => ({
  groupName,
  teamStanding: teams.map((teamName, index) => ({ teamName, rank: index + 1 })),
});
const final = { roadVs: [{ name: "决赛", scheduleList: [{ homeName: "甲队", guestName: "乙队" }] }] };

// After the input come the names of the stages, then each section as label and number of rows. A
// group keeps its own label only beside others: "A组" with "B组" stays, while a lone "A组" reads
// "球队". A standingList may be one table or a list of them.
test.each([
  [
    "a league is one table",
    [{ name: "", list: [{ standingList: [table("", "甲", "乙")] }] }],
    [],
    ["球队:2"],
  ],
  [
    "a cup has a tree above its groups",
    [
      {
        name: "小组赛",
        list: [{ standingList: table("A组", "甲") }, { standingList: [table("B组", "乙")] }],
      },
      { name: "淘汰赛", road: final },
    ],
    ["淘汰赛"],
    ["A组:1", "B组:1"],
  ],
  [
    "a tree without a team waits until the groups are over",
    [
      { name: "小组赛", list: [{ standingList: table("A组", "甲") }] },
      { name: "淘汰赛", road: { roadVs: [{ scheduleList: [{ homeName: "A1", guestName: "待定" }] }] } },
    ],
    [],
    ["球队:1"],
  ],
  [
    "what is empty or unreadable is left out",
    [
      { name: "预选赛", road: { empty: true }, list: [{ standingList: [table("A组")] }] },
      { name: "附加赛", road: "?", list: [{ scheduleList: [{ matchId: 1, homeName: "甲队" }, "?"] }] },
      { name: "小组赛", list: [{ standingList: [{ teamStanding: [{ rank: "?" }, { rank: 1 }] }] }] },
    ],
    ["附加赛"],
    ["球队:1"],
  ],
])("the standings of a season: %s", (_, list, stages, sections) => {
  const content = standingContent(CupStandingModel.fromJson({ list }));
  expect(content.stages.map(({ name }) => name)).toEqual(stages);
  expect(content.sections.map(({ label, rows }) => `${label}:${rows.length}`)).toEqual(sections);
});

test("matches come alone or in rounds, and stand by time", () => {
  const match = (matchId: number, matchTime: string) => ({ matchId, matchTime });
  // Matches 2 and 1 share a time and arrive in that order, yet 1 is expected first, so keeping the
  // order of arrival among equal times would fail here. The entry with id 0 and two open sides is
  // dropped, as is null.
  const json = [
    { scheduleList: [match(3, "2026-03-02 12:00:00"), match(2, "2026-03-01 12:00:00")] },
    match(1, "2026-03-01 12:00:00"),
    { matchId: 0, homeName: "待定", guestName: "待定" },
    null,
  ];
  expect(parseScheduleMatches(json).map(({ matchId }) => matchId)).toEqual([1, 2, 3]);
  expect(parseScheduleMatches({})).toEqual([]);
});

test("the zones of a table colour its rows and name themselves on the first", () => {
  const zones = [
    { beginRank: 1, endRank: 4, leagueName: "欧冠", color: "#1774FF", tagColor: "#0000FF" },
    { beginRank: 5, endRank: 6, leagueName: "欧联", color: "#17C37B", tagColor: "" },
  ].map((zone) => QualifyingZoneModel.fromJson(zone));
  // Ranks 1 and 5 begin a zone, 2 and 6 lie inside one. Rank 7 is in none but still a boundary,
  // because the zone above ends at 6; rank 8 is neither.
  const seen = [1, 2, 5, 6, 7, 8].map((rank) => {
    const { colour, tag, isBoundary } = zoneOfRank(rank, zones);
    return [colour, tag?.text, isBoundary];
  });
  expect(seen).toEqual([
    ["#1774FF", "欧冠", true],
    ["#1774FF", undefined, false],
    ["#17C37B", "欧联", true],
    ["#17C37B", undefined, false],
    ["#ffffff", undefined, true],
    ["#ffffff", undefined, false],
  ]);
  // For "#1774FF" the red part is 0x17 = 23, and 255 - 232 * 0.06 = 241.08 gives 241. With alpha
  // 0x80 that step shrinks by 128/255 to about 7, which gives 248. The short "#17f" is doubled to
  // "#1177ff" first and rounds to the same tint.
  expect(["#1774FF", "#17f", "#1774FF80", "#ffffff"].map(tintOf)).toEqual([
    "rgb(241 247 255)",
    "rgb(241 247 255)",
    "rgb(248 251 255)",
    "rgb(255 255 255)",
  ]);
  expect(["#FFEEDD", "FFEEDD", "#80FFEEDD", "red", ""].map((text) => basketballColour(text, "-"))).toEqual([
    "#FFEEDD",
    "#FFEEDD",
    "-",
    "-",
    "-",
  ]);
});

test.each([
  [{ won: 50, lost: 32, wonRate: 0.625, gameBack: 0, streaks: 3 }, ["50/32", "62.5%", "0", "3连胜"]],
  [{ lost: 7, wonRate: "0.5", gameBack: "1.5", streaks: "-2" }, ["-/7", "50.0%", "1.5", "2连败"]],
  [{ wonRate: "?", streaks: 0 }, ["-/-", "-", "-", "-"]],
])("a basketball team's row %j reads %j", (json, cells) => {
  // The sign of the streak picks 连胜 or 连败 and the number loses it; 0 is no streak and reads "-".
  // Numbers may come as text, and each missing half of won and lost gets its own "-".
  expect(rankCells(BasketballRankRow.fromJson(json))).toEqual(cells);
});

test("the tree of the play-offs comes before what stands beside it", () => {
  const items = [
    { bracketName: "NBA杯" },
    { bracketName: "季后赛" },
    { bracketName: "东部半决赛" },
    { bracketName: "季后赛", stage: "季军赛" },
  ].map((item) => BracketItemModel.fromJson(item));
  // An item with a stage is listed by that and not by its bracketName, so the second "季后赛" becomes
  // "季军赛". "附加赛" is in no item and is added by bracketStages itself, while "NBA杯" moves from first
  // to last.
  expect(bracketStages(items, true)).toEqual(["季后赛", "东部半决赛", "季军赛", "附加赛", "NBA杯"]);
  expect(bracketStages([], false)).toEqual([]);
});
