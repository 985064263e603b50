/*
 * Renders the match card with matches that carry a few fields and compares the whole text of the
 * result. The table walks through the states of a match, and the last test covers the empty list.
 */
import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { ChinaDate } from "../../core/date_time.ts";
import { MatchSummaryModel } from "../../match/list/match_models.ts";
import { DateTextFormatter } from "../../ui/format/date_text.ts";
import { HomeMatchSectionView } from "./home_match_section.tsx";

const layout = { marginHorizontal: 8, marginTop: 8, rowHeight: 80, moreText: "更多" };
/**
 * The last minute of the current day in China, so the label reads 今天 at whatever hour the test
 * runs.
 */
const today = DateTextFormatter.format(new ChinaDate(), "yyyy-MM-dd 23:59:00");

// Score and note stand together without a gap: "0 - 212′" is the score 0 - 2 followed by minute
// 12, with the missing home score read as 0.
test.each([
  [{ status: "3", show: "中", homeScore90: 1, guestScore90: 0 }, "1 - 0中"],
  [{ status: "2", show: "12", guestScore90: 2 }, "0 - 212′"],
  [{ status: "5", show: "加", homeScore90: 1, guestScore90: 1 }, "1 - 1加"],
  [{ status: "7", show: "完", homeScore90: 1, guestScore90: 3 }, "1 - 3已结束"],
  [{ status: "1", show: "完", matchTime: today }, "今天23:59已结束"],
  [{ status: "1", matchTime: today }, "今天23:59"],
])("a match with %j reads %s", (match, text) => {
  const matches = [MatchSummaryModel.create(match)];
  const { container } = render(<HomeMatchSectionView matches={matches} limit={3} layout={layout} />);
  expect(container.textContent).toBe(text);
});

test("without matches there is nothing to see, and nothing more either", () => {
  const { container } = render(
    <HomeMatchSectionView matches={[]} limit={3} layout={layout} onMore={() => {}} />,
  );
  expect(container.innerHTML).toBe("");
});
