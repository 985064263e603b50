import { parseIntOrZero } from "../../core/json/schema.ts";
import type { TablePage } from "../../core/navigation/app_router.ts";
import { MainShell } from "../shell/main_shell.tsx";
import { page } from "./page_on_demand.tsx";
import {
  readArguments,
  readExpert,
  readExpertHome,
  readExpertRank,
  readMatch,
  readMatchExpertRank,
  readMessageType,
  readUser,
} from "./route_arguments.ts";

/** For the pages that have not been built: name a page's own file in its row instead. */
const soon = () => import("./coming_soon_page.tsx").then((file) => file.ComingSoonPage);

const leagueFilter = () =>
  import("../../match/list/filter/league_filter_page.tsx").then((file) => file.LeagueFilterPage);

const matchDetail = (sportsId: 1 | 2) =>
  page(() => import("../../match/detail/match_detail_page.tsx").then((file) => file.MatchDetailPage), {
    read: (args) => {
      const { id, channelId } = readMatch(args);
      return { id, sportsId, channelId: parseIntOrZero(channelId) || undefined };
    },
  });

const bindExpertCode = () =>
  import("../../user/account/invite_code/bind_expert_code_page.tsx").then((file) => file.BindExpertCodePage);

const atOnce = { transitionMs: 0 };

/** Every page of the app by its path. */
export const RouteTable: ReadonlyMap<string, TablePage> = new Map(
  Object.entries({
    "/agree": page(soon, atOnce),
    "/main": { render: () => <MainShell />, ...atOnce },
    "/login": page(() => import("../../user/account/login/login_page.tsx").then((file) => file.LoginPage)),
    "/login/mobileBind": page(
      () => import("../../user/account/login/mobile_bind_page.tsx").then((file) => file.MobileBindPage),
      { read: readUser },
    ),
    "/test": page(() => import("../../ui/gallery/gallery_page.tsx").then((file) => file.GalleryPage)),
    "/test/message_aggregation": page(soon),
    "/test/log_viewer": page(soon),

    // Web pages
    "/customModel": page(soon, { read: readArguments, ...atOnce }),
    "/web": page(soon, { read: readArguments, ...atOnce }),
    "/my/vip": page(soon, { read: readArguments, ...atOnce }),

    // The account
    "/my/setting": page(soon),
    "/my/setting/pushSetting": page(soon),
    "/my/setting/showRule": page(soon),
    "/my/setting/adSetting": page(soon),
    "/my/setting/videoSetting": page(soon),
    "/my/setting/unregist": page(() =>
      import("../../user/settings/account_deletion_page.tsx").then((file) => file.AccountDeletionPage),
    ),
    "/my/setting/setname": page(soon),
    "/mine/setting/setname": page(soon),
    "/my/accountSecurity": page(() =>
      import("../../user/account/security/account_security_page.tsx").then(
        (file) => file.AccountSecurityPage,
      ),
    ),
    "/my/realNameAuthentication": page(() =>
      import("../../user/account/real_name/real_name_page.tsx").then((file) => file.RealNamePage),
    ),
    "/my/realNameAuthenticationDetail": page(() =>
      import("../../user/account/real_name/real_name_detail_page.tsx").then(
        (file) => file.RealNameDetailPage,
      ),
    ),
    "/my/editUser": page(soon),
    "/my/bindExpertCode": page(bindExpertCode, { read: () => ({ fromProfile: false }) }),
    "/my/bindExpertCodePush": page(bindExpertCode, { read: () => ({ fromProfile: true }) }),
    "/my/about": page(soon),
    "/my/coupons": page(soon),
    "/my/contact": page(soon),
    "/my/focus": page(() => import("../../user/follow/focus_page.tsx").then((file) => file.FocusPage)),
    "/my/focus/teamList": page(() =>
      import("../../user/follow/team_picker_page.tsx").then((file) => file.TeamPickerPage),
    ),

    // The wallet
    "/my/order": page(soon),
    "/my/recharge": page(soon),
    "/mine/recharge/rechageDetailPage": page(soon),
    "/myGoldDetailsInfo": page(soon),
    "/my/credits": page(soon),
    "/my/creditsOrder": page(soon),

    // Matches and the data centre
    "/match/filter": page(leagueFilter),
    "/match/bas/filter": page(leagueFilter),
    "/competition/competitiondetail": matchDetail(1),
    "/competition/basketballDetail": matchDetail(2),
    "/data": page(soon),

    // Experts, their plans and packs
    "/expert/detail": page(soon, { read: readExpert }),
    "/user/page": page(soon, { read: readExpert }),
    "/expert/viewpoint": page(soon, { read: readArguments }),
    "/planlist/detail": page(soon, { read: readArguments }),
    "/expert/packagepoint": page(soon, { read: readArguments }),
    "/home/packDetail/payForPack": page(soon),
    "/expert/expertrank": page(soon, { read: readExpertRank }),
    "/expert/matchExpertRank": page(soon, { read: readMatchExpertRank }),
    "/expert/doc": page(soon),
    "/expert/allgoodatleague": page(soon, { read: readExpertHome }),
    "/expert/goodatleague": page(soon, { read: readExpertHome }),
    "/freePlan": page(soon),

    // Live rooms and messages
    "/expertLive/expertLivePage": page(soon),
    "/expertLive/subscribeLive": page(soon),
    "/messageCenter": page(soon),
    "/messageCenter/detail": page(soon),
    "/messageCenter/group": page(soon),
    "/messageCenter/userMsg": page(soon, { read: readMessageType }),

    // Search, news and short videos
    "/search": page(soon),
    "/home/search": page(soon),
    "/news/detail": page(soon, { read: (args) => ({ kind: "article", ...readArguments(args) }) }),
    "/news/detail/video": page(soon, { read: (args) => ({ kind: "video", ...readArguments(args) }) }),
    "/shortVideo": page(soon, { read: () => ({ isList: false }) }),
    "/shortVideo/list": page(soon, { read: () => ({ isList: true }) }),
  }),
);
