import { addDays } from "date-fns";
import { MarketingPositionTag } from "../../core/config/marketing_position.ts";
import { ChinaDate } from "../../core/date_time.ts";
import { once } from "../../core/json/once.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { DateTextFormatter } from "../../ui/format/date_text.ts";
import { MatchFilterMenuType } from "./filter/filter_modes.ts";
import type { MatchLists } from "./match_api.ts";
import type { ListedMatch } from "./match_models.ts";

/** One day of a channel that has a list for each day. */
export interface MatchDayItem {
  /** "MM/dd" */
  dateLabel: string;
  /** "今天" or the day of the week. */
  weekLabel: string;
  /** "yyyy-MM-dd" */
  dateId: string;
}

/** One channel of a sport: what its lists load, and how they begin. */
export interface MatchChannelModel {
  id: number;
  title: string;
  pageTag: MarketingPositionTag;
  load: (lists: MatchLists<ListedMatch>, day: string) => Promise<ApiResponse<ListedMatch[]>>;
  /** The filter with which the channel opens. */
  filterMode: MatchFilterMenuType;
  /** Its matches may be in play: the list loads itself anew every 30 seconds. */
  isLive?: boolean;
  /** It belongs to the user, and nobody sees it without a login. */
  isPersonal?: boolean;
  /** For a channel with a list for each day. */
  days?: () => MatchDayItem[];
}

const { all, plan } = MatchFilterMenuType;

const focus: MatchChannelModel = {
  id: 1001,
  title: "关注",
  pageTag: MarketingPositionTag.matchFocusPage,
  load: (lists) => lists.focus(),
  filterMode: all,
  isLive: true,
  isPersonal: true,
};

const others: MatchChannelModel[] = [
  {
    id: 1003,
    title: "全部",
    pageTag: MarketingPositionTag.matchAllPage,
    load: (lists) => lists.all(),
    filterMode: plan,
    isLive: true,
  },
  {
    id: 1004,
    title: "进行中",
    pageTag: MarketingPositionTag.matchOngoingPage,
    load: (lists) => lists.live(),
    filterMode: all,
    isLive: true,
  },
  {
    id: 1005,
    title: "赛程",
    pageTag: MarketingPositionTag.matchSchedulePage,
    load: (lists, day) => lists.schedule(day),
    filterMode: plan,
    isLive: true,
    days: buildNextWeekDays,
  },
  {
    id: 1006,
    title: "赛果",
    pageTag: MarketingPositionTag.matchResultPage,
    load: (lists, day) => lists.results(day),
    filterMode: plan,
    days: buildPastWeekDays,
  },
];

/** A channel that the editors put together. */
interface CustomChannel {
  id: number;
  title: string;
  /** What its list request asks for. */
  content: string;
}

const customChannel = ({ id, title, content }: CustomChannel): MatchChannelModel => ({
  id: -id, // the editors' entries may have the number of a channel of the app's own
  title,
  pageTag: MarketingPositionTag.matchCustomPage,
  load: (lists) => lists.custom(content),
  filterMode: plan,
  isLive: true,
});

/** The channels of a sport, from left to right. The second one is shown first. */
export const channelsWith = (custom: readonly CustomChannel[]): MatchChannelModel[] => [
  focus,
  ...custom
    .filter(({ title, content }) => title !== "" && content !== "")
    .filter(once(({ id }) => id))
    .map(customChannel),
  ...others,
];

function buildNextWeekDays(): MatchDayItem[] {
  return [0, 1, 2, 3, 4, 5, 6].map(dayFromToday);
}

function buildPastWeekDays(): MatchDayItem[] {
  return [-6, -5, -4, -3, -2, -1, 0].map(dayFromToday);
}

function dayFromToday(distance: number): MatchDayItem {
  const day = addDays(new ChinaDate(), distance);
  return {
    dateLabel: DateTextFormatter.monthDay(day),
    weekLabel: DateTextFormatter.weekdayOrToday(day),
    dateId: DateTextFormatter.format(day, "yyyy-MM-dd"),
  };
}
