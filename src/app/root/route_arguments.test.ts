import { expect, test } from "vitest";
import {
  readExpert,
  readExpertRank,
  readMatch,
  readMatchExpertRank,
  readMessageType,
} from "./route_arguments.ts";

test.each([
  [readMatch, { id: 5, channelId: 2 }, { id: 5, channelId: 2 }],
  [readMatch, { id: "5" }, { id: 5 }],
  [readMatch, { channelId: 2 }, { id: 0, channelId: 2 }],
  [readMatch, "7", { id: 7, args: {} }],
  [readMatch, undefined, { id: 0, channelId: undefined, args: {} }],
  [readExpert, { id: "9" }, { expertId: "9", timestamp: "" }],
  [
    readExpert,
    { id: 9, expertId: 8, timestamp: "1700000000000" },
    { expertId: "8", timestamp: "1700000000000" },
  ],
  [readExpert, null, { expertId: "", timestamp: "", args: {} }],
  [readExpertRank, { index: 2 }, { index: 2 }],
  [readExpertRank, undefined, { index: 0 }],
  [
    readMatchExpertRank,
    { sportsId: "abc", leaguesId: "12", name: "英超" },
    { sportsId: 0, leaguesId: 12, name: "英超" },
  ],
  [readMessageType, { type: 2 }, { type: "2" }],
  [readMessageType, [], { type: "" }],
])("%o of %j", (read, args, expected) => {
  expect(read(args)).toMatchObject(expected);
});
