import { expect, test } from "vitest";
import { channelsWith } from "./match_channels.ts";

test("a channel of the editors never takes the place of one of the app's own", () => {
  const own = channelsWith([]).map(({ id }) => id);
  const custom = own.map((id) => ({ id, title: `频道${id}`, content: "中超" }));
  const ids = channelsWith(custom).map(({ id }) => id);
  expect(new Set(ids).size).toBe(own.length * 2);
});
