import { drawing } from "../answers.ts";
import type { Backend } from "../backend.ts";

const json = JSON.stringify;
const icon = (name: string) => `assets/images/mine/mine_menu_${name}.png`;

/** What the editors have put on the page 我的: menus and a banner. */
export function minePage(backend: Backend) {
  const banner = "/demo/mine_banner.svg";
  backend.serve(banner, () => drawing(drawBanner()));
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
        imgUrl: banner,
        href: `${origin}/h5/#/activity`,
        extInfo: json({ position: 1, height: 72 }),
      },
    ],
  }));
}

const drawBanner =
  () => `<svg xmlns="http://www.w3.org/2000/svg" width="359" height="72" viewBox="0 0 359 72">
<linearGradient id="a" x1="0" x2="1"><stop stop-color="#5b4bc4"/><stop offset="1" stop-color="#9a6be0"/></linearGradient>
<path fill="url(#a)" d="M0 0h359v72H0z"/><g fill="#fff" opacity=".12"><circle cx="312" cy="52" r="52"/><circle cx="250" cy="4" r="30"/></g>
<g fill="#fff" font-family="PingFang SC,Noto Sans CJK SC,sans-serif"><text x="18" y="33" font-size="18" font-weight="700">竞猜季火热进行中</text>
<text x="18" y="54" font-size="12" opacity=".85">三场全中，瓜分十万紫钻</text></g>
<path fill="#ffd8f0" d="M318 14l22 22-22 22-22-22z"/><path fill="#fff" opacity=".6" d="M318 14l22 22h-44z"/></svg>`;
