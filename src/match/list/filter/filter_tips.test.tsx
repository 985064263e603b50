/*
 * Loads a real match list from a fake backend, closes the bar about hidden matches once, and loads
 * three more times with 2, 1 and 3 hidden matches. The two channels differ in their rule: one
 * brings the bar back with each load, the other only when more are hidden than at closing.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { accept, fakeBackend } from "../../../core/testing/fake_backend.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { MatchChannelController } from "../match_channel_controller.ts";
import { channelsWith } from "../match_channels.ts";
import { MatchListController } from "../match_list_controller.ts";
import { MatchSummaryModel } from "../match_models.ts";
import { matchSports } from "../match_sports.ts";
import { MatchSubChannelController } from "../match_sub_channel_controller.ts";
import { MatchFilterTipsView } from "./filter_tips.tsx";

const Tips = ({ list }: { list: MatchListController }) => <MatchFilterTipsView list={useView(list)} />;

test.each([
  [1003, "matchAll", ["筛选隐藏2场比赛", "筛选隐藏1场比赛", "筛选隐藏3场比赛"]],
  [1005, "matchSchedule", [undefined, undefined, "筛选隐藏3场比赛"]],
])("who closes the bar of list %i has it back when it is due", async (id, path, bars) => {
  // The backend reads this at each request, so changing it changes the next load.
  let hidden = 2;
  // Only match 0 has a plan and passes the filter; the other matches are the hidden ones.
  const match = (id: number) => MatchSummaryModel.create({ id, planCnt: id === 0 ? 1 : 0 });
  const matches = () => accept(Array.from({ length: 1 + hidden }, (_, index) => match(index)));
  fakeBackend({ [`/match/app-fb-do/${path}`]: matches });
  const channel = channelsWith([]).find((channel) => channel.id === id)!;
  const parent = new MatchChannelController(matchSports[0]!);
  const subChannel = openController(new MatchSubChannelController(parent, channel));
  const list = openController(new MatchListController(subChannel, subChannel.days[0]));
  render(<Tips list={list} />);
  await act(() => list.load());
  fireEvent.click(screen.getByRole("button", { name: "关闭提示" }));
  const barWith = async (count: number) => {
    hidden = count;
    await act(() => list.load());
    return screen.queryByText(/^筛选隐藏/)?.textContent;
  };
  // The loads run from left to right. List 1005 compares each with the 2 at closing: 2 and 1
  // aren't more, 3 is.
  expect([await barWith(2), await barWith(1), await barWith(3)]).toEqual(bars);
});
