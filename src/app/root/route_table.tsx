import { UserService } from "../../account/user_service.ts";
import { DebugFloatButtonService } from "../../core/devtools/debug_float_button_service.ts";
import { Settings } from "../../core/environment/settings.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppRouter, type TablePage } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { areOwn } from "../../core/navigation/own_arguments.ts";
import { Container } from "../../kit/container.ts";
import type { LiveRoomPageProps } from "../../live/room/live_room_page.tsx";
import { loadMatchPage } from "../../match/detail/load_match_page.ts";
import { openBasketballFilter, openFootballFilter } from "../../match/list/filter/open_league_filter.ts";
import { MatchDateStrip } from "../../match/list/match_channel_view.tsx";
import {
  openLogin,
  openMyFollows,
  openPhoneBinding,
  openProfile,
  openSettings,
  openTeamPicker,
} from "../../pages/account_pages.ts";
import {
  openGroupApply,
  openGroupChat,
  openGroupMembers,
  openGroupNotice,
  openGroupQrCode,
  openServiceChat,
  openUserMessages,
} from "../../pages/chat_pages.ts";
import { openDataCentre } from "../../pages/data_pages.ts";
import {
  openExpert,
  openExpertLeagues,
  openExpertRanking,
  openLeagueExperts,
  openLeaguePlans,
  openRankingRules,
  openSearch,
} from "../../pages/expert_pages.ts";
import { openAppointments } from "../../pages/live_pages.ts";
import { openBasketballMatch, openFootballMatch } from "../../pages/match_pages.ts";
import { openArticle, openNewsVideo, openShortVideos } from "../../pages/news_pages.ts";
import { openFreePlans, openPack, openPackPurchase, openPlan } from "../../pages/plan_pages.ts";
import { readVipCentre } from "../../pages/vip_pages.ts";
import {
  openAccountDetail,
  openMyCoupons,
  openMyOrders,
  openPointsDetail,
  openPointsOrders,
  openRecharge,
} from "../../pages/wallet_pages.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { openGoldRecord } from "../../pay/wallet/open_gold_record.ts";
import { openVersion, openVersionHistory } from "../../update/open_versions.ts";
import { firstPages } from "./first_pages.tsx";
import { page } from "./page_on_demand.tsx";

const leagueFilter = () =>
  import("../../match/list/filter/league_filter_page.tsx").then((file) => file.LeagueFilterPage);

const expertHome = () => import("../../expert/home/expert_home_page.tsx").then((file) => file.ExpertHomePage);

const planDetail = () =>
  import("../../expert/plans/detail/plan_detail_page.tsx").then((file) => file.PlanDetailPage);

const bindExpertCode = () =>
  import("../../account/invite_code/bind_expert_code_page.tsx").then((file) => file.BindExpertCodePage);

const searchPage = () => import("../../home/search/search_page.tsx").then((file) => file.SearchPage);

const nickname = () => import("../../mine/profile/nickname_page.tsx").then((file) => file.NicknamePage);

const webPage = () => import("../../web/custom_model_page.tsx").then((file) => file.CustomModelPage);

const atOnce = { transitionMs: 0 };

const withRule = (rule: Partial<TablePage>) => (pages: Record<string, TablePage>) =>
  Object.fromEntries(Object.entries(pages).map(([path, page]) => [path, { ...page, ...rule }]));

/** One can choose another backend there, which then gets the login: a link must not lead anybody else to it. */
const forDevelopers = withRule({
  mayOpen: () => Settings.isDemo || Container.find(DebugFloatButtonService).isOn,
});

/** Pages of the user's own: a visitor signs in before one opens, and they close with the logout. */
const forMembers = withRule({ forMembers: true });

/** Every page of the app by its path. */
export const RouteTable: ReadonlyMap<string, TablePage> = new Map([
  ...firstPages,
  ...Object.entries({
    [openLogin.path]: page(() => import("../../account/login/login_page.tsx").then((file) => file.LoginPage)),
    [openPhoneBinding.path]: {
      ...page(
        () => import("../../account/login/mobile_bind_page.tsx").then((file) => file.MobileBindPage),
        openPhoneBinding,
      ),
      // Who leaves it is signed out: a link is no reason for that.
      mayOpen: (args) => areOwn(args) || Container.find(UserService).user?.phone === "",
    },
    ...forDevelopers({
      "/test": page(() =>
        import("../devtools/developer_test_page.tsx").then((file) => file.DeveloperTestPage),
      ),
      "/test/message_aggregation": page(() =>
        import("../devtools/message_aggregation_page.tsx").then((file) => file.MessageAggregationPage),
      ),
      "/test/paid_live_rooms": page(() =>
        import("../../live/lists/room_list_pages.tsx").then((file) => file.PaidLiveRoomsPage),
      ),
      "/test/log_viewer": page(() =>
        import("../devtools/log_viewer/log_viewer_page.tsx").then((file) => file.LogViewerPage),
      ),
    }),

    // Web pages
    [openWebPage.path]: page(webPage, { ...openWebPage, ...atOnce }),
    "/web": page(webPage, { ...openWebPage, ...atOnce }),
    "/my/vip": page(webPage, { read: readVipCentre, ...atOnce }),

    // Settings and help
    [openSettings.path]: page(() =>
      import("../../mine/settings/settings_page.tsx").then((file) => file.SettingsPage),
    ),
    "/my/setting/pushSetting": page(() =>
      import("../../mine/settings/push_settings/push_settings_page.tsx").then(
        (file) => file.PushSettingsPage,
      ),
    ),
    "/my/setting/showRule": page(() =>
      import("../../mine/settings/show_rules_page.tsx").then((file) => file.ShowRulesPage),
    ),
    "/my/setting/videoSetting": page(() =>
      import("../../mine/settings/video_settings_page.tsx").then((file) => file.VideoSettingsPage),
    ),
    "/my/about": page(() =>
      import("../../mine/settings/about/about_page.tsx").then((file) => file.AboutPage),
    ),
    [openVersionHistory.path]: page(() =>
      import("../../update/version_history.tsx").then((file) => file.VersionHistoryView),
    ),
    [openVersion.path]: page(
      () => import("../../update/version_history.tsx").then((file) => file.VersionDetailPage),
      openVersion,
    ),
    "/my/contact": page(() =>
      import("../../chat/service/my_service_page.tsx").then((file) => file.MyServicePage),
    ),

    ...forMembers({
      [openUserMessages.path]: page(
        () =>
          import("../../messages/centre/user_message_list_page.tsx").then((file) => file.UserMessageListPage),
        openUserMessages,
      ),
      [openServiceChat.path]: page(
        () => import("../../chat/service/service_chat_page.tsx").then((file) => file.ServiceChatPage),
        openServiceChat,
      ),
      [openGroupChat.path]: page(
        () => import("../../chat/group/group_chat_page.tsx").then((file) => file.GroupChatPage),
        openGroupChat,
      ),
      [openGroupMembers.path]: page(
        () => import("../../chat/group/group_info_pages.tsx").then((file) => file.GroupMemberListPage),
        openGroupMembers,
      ),
      [openGroupNotice.path]: page(
        () => import("../../chat/group/group_info_pages.tsx").then((file) => file.GroupNoticePage),
        openGroupNotice,
      ),
      [openGroupQrCode.path]: page(
        () => import("../../chat/group/group_qr_code_view.tsx").then((file) => file.GroupQrCodeView),
        openGroupQrCode,
      ),
      [openGroupApply.path]: page(
        () => import("../../chat/group/group_apply_page.tsx").then((file) => file.GroupApplyPage),
        openGroupApply,
      ),

      // The account
      "/my/setting/unregist": page(() =>
        import("../../mine/settings/account_deletion_page.tsx").then((file) => file.AccountDeletionPage),
      ),
      "/my/setting/adSetting": page(() =>
        import("../../mine/settings/ad_settings_page.tsx").then((file) => file.AdSettingsPage),
      ),
      "/my/setting/setname": page(nickname),
      "/mine/setting/setname": page(nickname),
      "/my/accountSecurity": page(() =>
        import("../../account/security/account_security_page.tsx").then((file) => file.AccountSecurityPage),
      ),
      "/my/realNameAuthentication": page(() =>
        import("../../account/real_name/real_name_page.tsx").then((file) => file.RealNamePage),
      ),
      "/my/realNameAuthenticationDetail": page(() =>
        import("../../account/real_name/real_name_detail_page.tsx").then((file) => file.RealNameDetailPage),
      ),
      [openProfile.path]: page(() =>
        import("../../mine/profile/personal_info_page.tsx").then((file) => file.PersonalInfoPage),
      ),
      "/my/bindExpertCode": page(bindExpertCode, { read: () => ({ fromProfile: false }) }),
      "/my/bindExpertCodePush": page(bindExpertCode, { read: () => ({ fromProfile: true }) }),
      [openMyCoupons.path]: page(() =>
        import("../../mine/my_coupons/coupons_page.tsx").then((file) => file.CouponsPage),
      ),
      [openMyFollows.path]: page(() =>
        import("../../account/follow/my_follows_page.tsx").then((file) => file.MyFollowsPage),
      ),
      [openTeamPicker.path]: page(() =>
        import("../../account/follow/team_picker_page.tsx").then((file) => file.TeamPickerPage),
      ),

      // The wallet
      [openMyOrders.path]: page(
        () => import("../../mine/orders/my_orders_page.tsx").then((file) => file.MyOrdersPage),
        openMyOrders,
      ),
      [openRecharge.path]: page(() =>
        import("../../pay/recharge/recharge_page.tsx").then((file) => file.RechargePage),
      ),
      [openAccountDetail.path]: page(() =>
        import("../../pay/wallet/account_detail_page.tsx").then((file) => file.AccountDetailPage),
      ),
      [openGoldRecord.path]: page(
        () =>
          import("../../pay/wallet/gold_record_detail_page.tsx").then((file) => file.GoldRecordDetailPage),
        openGoldRecord,
      ),
      [openPointsDetail.path]: page(() =>
        import("../../pay/wallet/points_detail_page.tsx").then((file) => file.PurpleDiamondDetailPage),
      ),
      [openPointsOrders.path]: page(() =>
        import("../../mine/orders/points_orders_page.tsx").then((file) => file.PurpleDiamondOrdersPage),
      ),
    }),

    // Matches and the data centre
    [openFootballFilter.path]: page(leagueFilter, openFootballFilter),
    [openBasketballFilter.path]: page(leagueFilter, openBasketballFilter),
    [openFootballMatch.path]: page(() => loadMatchPage(MatchSportsType.football), openFootballMatch),
    [openBasketballMatch.path]: page(() => loadMatchPage(MatchSportsType.basketball), openBasketballMatch),
    [openDataCentre.path]: page(
      () => import("../../data_centre/league/data_centre_page.tsx").then((file) => file.DataCentrePage),
      openDataCentre,
    ),

    // Experts, their plans and packs
    [openExpert.path]: page(expertHome, openExpert),
    "/user/page": page(expertHome, openExpert),
    [openPlan.path]: page(planDetail, openPlan),
    "/planlist/detail": page(planDetail, openPlan),
    [openPack.path]: page(
      () => import("../../expert/packs/pack_detail_page.tsx").then((file) => file.PackDetailPage),
      openPack,
    ),
    [openPackPurchase.path]: page(
      () => import("../../expert/packs/pack_purchase_page.tsx").then((file) => file.PackPurchasePage),
      openPackPurchase,
    ),
    [openExpertRanking.path]: page(
      () => import("../../expert/rank/expert_rank_page.tsx").then((file) => file.ExpertRankRouteView),
      openExpertRanking,
    ),
    [openLeagueExperts.path]: page(
      () => import("../../expert/rank/league_rank_page.tsx").then((file) => file.MatchExpertRankRouteView),
      openLeagueExperts,
    ),
    [openRankingRules.path]: page(() =>
      import("../../expert/rank/rank_rules_page.tsx").then((file) => file.ExpertRankRulesPage),
    ),
    [openExpertLeagues.path]: page(
      () => import("../../expert/home/good_league_pages.tsx").then((file) => file.ExpertGoodLeaguePage),
      openExpertLeagues,
    ),
    [openLeaguePlans.path]: page(
      () => import("../../expert/home/good_league_pages.tsx").then((file) => file.ExpertLeaguePlansPage),
      openLeaguePlans,
    ),
    [openFreePlans.path]: page(
      () => import("../../expert/plans/free_plans/free_plan_page.tsx").then((file) => file.FreePlanPage),
      openFreePlans,
    ),

    // Live rooms and messages
    [liveRoomPath]: page(
      () => import("../../live/room/live_room_page.tsx").then((file) => file.LiveRoomPage),
      { read: (args) => args as LiveRoomPageProps }, // only `enterLiveRoom` opens it
    ),
    [openAppointments.path]: page(() =>
      import("../../live/lists/room_list_pages.tsx").then((file) => file.AllAppointmentsPage),
    ),
    "/messageCenter": page(() =>
      import("../../messages/centre/message_center_page.tsx").then((file) => file.MessageCenterPage),
    ),

    // Search, news and short videos
    [openSearch.path]: page(searchPage),
    "/home/search": page(searchPage),
    [openArticle.path]: page(
      () => import("../../news/news_detail_page.tsx").then((file) => file.ArticlePage),
      openArticle,
    ),
    [openNewsVideo.path]: page(
      () => import("../../news/news_detail_page.tsx").then((file) => file.NewsVideoPage),
      openNewsVideo,
    ),
    "/shortVideo": page(() =>
      import("../../short_video/short_video_tab_page.tsx").then((file) => file.ShortVideoPage),
    ),
    [openShortVideos.path]: page(
      () => import("../../short_video/short_video_tab_page.tsx").then((file) => file.ShortVideoListPage),
      openShortVideos,
    ),
  }),
]);

/** What the user most likely opens next, from whichever tab, the likeliest first: it then stands there at the first tap. */
const likelyNext = [openFootballMatch, openBasketballMatch, openExpert, openPlan];

export async function preparePagesAhead(): Promise<void> {
  await RouteTable.get(AppRouter.currentRoute)?.prepare?.(); // the page that is open already, as from a link, comes first
  await MatchDateStrip.prepare();
  for (const { path } of likelyNext) await RouteTable.get(path)!.prepare!();
}
