/*
 * Turns the entries that editors set up into menu rows, and holds the app's own rows for when
 * there are none. Entries that depend on the type of user go through entriesFor first, then
 * through readMenuRows. Both sources give the same shape, so the views needn't know where a row
 * came from.
 */
import type { ResourceConfigItem } from "../core/config/resource_api.ts";
import { EnvConfig } from "../core/environment/env_config.ts";
import { tryDecodeJsonMap } from "../core/json/json_text.ts";
import { openMyFollows } from "../pages/account_pages.ts";
import { openAccountDetail, openMyOrders, openPointsOrders } from "../pages/wallet_pages.ts";
import type { MenuAction } from "./open_menu_action.ts";

export interface MineMenuRow extends MenuAction {
  /** One of the app's own pictures, or a web address. */
  icon: string;
}

/** Visitors count as such. */
const ordinaryType = 1;

/** The entries of the editors that are meant for users of this type. */
export const entriesFor = (userType: number | undefined, entries: readonly ResourceConfigItem[]) =>
  entries.filter(({ button, extInfo }) => {
    // Other entries pass without a look at extInfo, so unreadable JSON there does no harm.
    if (button !== "join" && button !== "publisher") return true;
    // Number makes "2" and 2 equal. A missing type becomes NaN, which equals nothing, so such an
    // entry is shown to nobody. A user type of 0 or undefined counts as 1.
    return Number(tryDecodeJsonMap(extInfo)?.type) === (userType || ordinaryType);
  });

export const readMenuRows = (entries: readonly ResourceConfigItem[]): MineMenuRow[] =>
  entries.map(({ button, title, imgUrl, href, needLogin }) => ({
    type: button,
    title,
    icon: imgUrl,
    path: href,
    needLogin: needLogin === 1,
  }));

/**
 * A row asks for a login unless it says otherwise.
 */
const row = (icon: string, title: string, path: string, { type = "", needLogin = true } = {}) => ({
  type,
  title,
  icon: `assets/images/mine/mine_menu_${icon}.png`,
  path,
  needLogin,
});

/** These serve until the editors' rows have come. */
export const defaultGridRows: readonly MineMenuRow[] = [
  row("hongzuandingdan", "我的订单", openMyOrders.path, { type: "hzdd" }),
  row("zhanghuomingxi", "账户明细", openAccountDetail.path, { type: "zhmx" }),
  row("huanledoudingdan", "紫钻订单", openPointsOrders.path, { type: "hlddd" }),
  row("guanzhu", "我的关注", openMyFollows.path, { type: "gz" }),
];

/**
 * A function, so that the address is looked up when the rows are wanted and not when the module
 * loads.
 */
export const defaultListRows = (): MineMenuRow[] => [
  row("kefu", "我的客服", "/my/contact", { needLogin: false }),
  row("feedback", "帮助与反馈", EnvConfig.lookup("YIJIANFANKUI_URL")),
  row("security", "账号与安全", "/my/accountSecurity"),
];
