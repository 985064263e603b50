import { Backend, type BackendParts } from "./backend.ts";
import { accountEndpoints } from "./features/account.ts";
import { agreementPages } from "./features/agreements.ts";
import { basketballDataEndpoints } from "./features/basketball_data.ts";
import { captchaEndpoints } from "./features/captcha.ts";
import { configEndpoints } from "./features/config.ts";
import { expertHomeEndpoints } from "./features/expert_homes.ts";
import { expertRankings } from "./features/expert_rankings.ts";
import { followEndpoints } from "./features/follows.ts";
import { footballDataEndpoints } from "./features/football_data.ts";
import { greetingEndpoints } from "./features/greetings.ts";
import { groupChatEndpoints } from "./features/group_chats.ts";
import { homeEndpoints } from "./features/home.ts";
import { homeModelEndpoints } from "./features/home_models.ts";
import { leagueChannelEndpoints } from "./features/league_channels.ts";
import { leagueStatisticsEndpoints } from "./features/league_statistics.ts";
import { liveChannelEndpoints } from "./features/live_channel.ts";
import { liveChatEndpoints } from "./features/live_chat.ts";
import { liveGiftEndpoints } from "./features/live_gifts.ts";
import { liveGoodsEndpoints } from "./features/live_goods.ts";
import { liveRoomEndpoints } from "./features/live_rooms.ts";
import { liveStarts } from "./features/live_starts.ts";
import { luckyBagEndpoints } from "./features/lucky_bags.ts";
import { matchDetailEndpoints } from "./features/match_details.ts";
import { matchModelEndpoints } from "./features/match_models.ts";
import { matchEndpoints } from "./features/matches.ts";
import { minePage } from "./features/mine_page.ts";
import { newsEndpoints } from "./features/news.ts";
import { paymentEndpoints } from "./features/payments.ts";
import { pictureFiles } from "./features/pictures.ts";
import { planSales } from "./features/plan_sales.ts";
import { planSheetEndpoints } from "./features/plan_sheets.ts";
import { planEndpoints } from "./features/plans.ts";
import { pushNotifications } from "./features/push_notifications.ts";
import { pushSettings } from "./features/push_settings.ts";
import { searchEndpoints } from "./features/search.ts";
import { serviceChatEndpoints } from "./features/service_chats.ts";
import { sportChannelEndpoints } from "./features/sport_channels.ts";
import { streamEndpoints } from "./features/streams.ts";
import { updateEndpoints } from "./features/updates.ts";
import { uploadEndpoints } from "./features/uploads.ts";
import { userMessageEndpoints } from "./features/user_messages.ts";
import { videoFiles } from "./features/videos.ts";
import { walletEndpoints } from "./features/wallet.ts";
import { webPages } from "./features/web_pages.ts";

const features = [
  accountEndpoints,
  agreementPages,
  basketballDataEndpoints,
  captchaEndpoints,
  configEndpoints,
  expertHomeEndpoints,
  expertRankings,
  followEndpoints,
  footballDataEndpoints,
  greetingEndpoints,
  groupChatEndpoints,
  homeEndpoints,
  homeModelEndpoints,
  leagueChannelEndpoints,
  leagueStatisticsEndpoints,
  liveChannelEndpoints,
  liveChatEndpoints,
  liveGiftEndpoints,
  liveGoodsEndpoints,
  liveRoomEndpoints,
  liveStarts,
  luckyBagEndpoints,
  matchDetailEndpoints,
  matchEndpoints,
  matchModelEndpoints,
  minePage,
  newsEndpoints,
  paymentEndpoints,
  pictureFiles,
  planEndpoints,
  planSales,
  planSheetEndpoints,
  pushNotifications,
  pushSettings,
  searchEndpoints,
  serviceChatEndpoints,
  sportChannelEndpoints,
  streamEndpoints,
  updateEndpoints,
  uploadEndpoints,
  userMessageEndpoints,
  videoFiles,
  walletEndpoints,
  webPages,
];

/** The backend as it is at the start. Everything it remembers lives in what is made here. */
export function createBackend(parts?: BackendParts): Backend {
  const backend = new Backend(parts);
  for (const addTo of features) addTo(backend);
  return backend;
}
