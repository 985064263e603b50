/*
 * Registers the menu rows and the banner of the personal page as configuration lists, built by a
 * function that gets the origin. Some links are bare paths and others begin with that origin, so
 * the lists can't be written down before it is known.
 */
import type { Backend } from "../backend.ts";
import { posterOf } from "../world/pictures.ts";

/**
 * extInfo travels as JSON text inside an entry, not as a nested object.
 */
const json = JSON.stringify;
/**
 * The name is the last part of the file name: icon("kefu") gives
 * assets/images/mine/mine_menu_kefu.png. It need not equal the button of the entry, as hzdd with
 * hongzuandingdan shows.
 */
const icon = (name: string) => `assets/images/mine/mine_menu_${name}.png`;

/** What the editors have put on the page 我的: menus and a banner. */
export function minePage(backend: Backend) {
  // TOKEN in the publisher's link goes out literally; nothing here puts a value in its place.
  backend.configure((origin) => ({
    mine_row_n1: [
      { button: "hzdd", title: "我的订单", imgUrl: icon("hongzuandingdan"), href: "/my/order", needLogin: 1 },
      {
        button: "zhmx",
        title: "账户明细",
        imgUrl: icon("zhanghuomingxi"),
        href: "/mine/recharge/rechageDetailPage",
        needLogin: 1,
      },
      {
        button: "hlddd",
        title: "紫钻订单",
        imgUrl: icon("huanledoudingdan"),
        href: "/my/creditsOrder",
        needLogin: 1,
      },
      { button: "gz", title: "我的关注", imgUrl: icon("guanzhu"), href: "/my/focus", needLogin: 1 },
    ],
    mine_row_n4: [
      { title: "我的客服", imgUrl: icon("kefu"), href: "/my/contact" },
      {
        title: "帮助与反馈",
        imgUrl: icon("feedback"),
        href: `${origin}/h5/m/#/helpFeedBack?appLogin=true&from=app`,
        needLogin: 1,
      },
      { title: "账号与安全", imgUrl: icon("security"), href: "/my/accountSecurity", needLogin: 1 },
      {
        button: "join",
        title: "成为专家",
        imgUrl: icon("join"),
        href: `${origin}/h5/#/join`,
        extInfo: json({ type: 1 }),
        needLogin: 1,
      },
      {
        button: "publisher",
        title: "发布方案",
        imgUrl: icon("publisher"),
        href: `${origin}/h5/publisher/#/?token=TOKEN&appLogin=app`,
        extInfo: json({ type: 2 }),
        needLogin: 1,
      },
      { button: "share", title: "邀请好友", imgUrl: icon("share") },
    ],
    app_marking: [
      {
        button: "/mine",
        title: "竞猜季：三场全中，瓜分十万紫钻",
        classId: "app_marking",
        imgUrl: posterOf({
          title: "竞猜季火热进行中",
          text: "三场全中，瓜分十万紫钻",
          art: "gem-stone",
          hue: 255,
          height: 72,
        }),
        href: `${origin}/h5/#/activity`,
        extInfo: json({ position: 1, height: 72 }),
      },
    ],
  }));
}
