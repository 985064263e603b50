/** The operator's pages of the demo. In the app they talk to it; in a browser they can only be looked at. */

const heard = new Set();

/** The app answers by calling this. */
window.appSetJs = (text) => {
  const reply = JSON.parse(text);
  for (const listener of heard) listener(reply);
};

const tell = (message) => window.jsSetApp?.postMessage(JSON.stringify(message));
const jump = (target) => window.WEB_SLH?.postMessage(JSON.stringify(target));
const note = (text) => {
  document.querySelector("#note").textContent = text;
};

/** What the app says of a payment. */
const payNotes = (reply) => {
  if (reply.type === 5 || reply.type === 8) note(reply.msg);
};

/** The page's address names what is sold. */
const saleOf = (title, text, price) => ({
  title,
  html: `<div class="card"><h1>${title}</h1><p>${text}</p>
    <button data-price="${price}">${price}钻 立即购买</button></div><p id="note"></p>`,
  hear: (reply) => {
    payNotes(reply);
    if (reply.type === 8 && reply.state === 200) document.querySelector("[data-price]")?.remove();
  },
  tap: () => {
    const id = new URLSearchParams(location.hash.split("?")[1]).get("id");
    tell({ type: 8, params: { id, price, source: "model" }, d: { price }, couponsList: [] });
  },
});

/** Asks the backend; with a token as the user who is signed in to the app. */
const ask = async (path, data = {}, token = "") => {
  const headers = token ? { authorization: token } : {};
  const reply = await fetch(path, { method: "POST", headers, body: JSON.stringify({ d: data, m: "" }) });
  return (await reply.json()).d;
};

const issueId = () => Number(/detail-(\d+)/.exec(location.hash)?.[1]);
const fetchIssue = async () =>
  (await ask("/plan/app-plan-list/detail", { issueId: issueId() }))?.planListIssue;

const row = (title, text, figure) =>
  `<div class="card row"><span>${title}<br /><small>${text}</small></span><b>${figure}</b></div>`;
const stars = (level) => "★".repeat(level);

/** All matches that a model puts forward today. */
const modelList = (title, text, model, figureOf) => ({
  title,
  html: `<div class="card"><h1>${title}</h1><p>${text}</p></div><div id="matches"></div>`,
  async start() {
    const sections = await ask("/ai/app/moduleIndex");
    const { list } = sections.find(({ type }) => type === model);
    const rows = list.map((match) => {
      const { homeName, guestName, homeScore90, guestScore90, leagueName, matchTime, aiResult = "" } = match;
      const score = homeScore90 === undefined ? "vs" : `${homeScore90}-${guestScore90}`;
      const when = `${leagueName} ${matchTime.slice(5, 16)} ${model === 9 ? "" : aiResult}`;
      return row(`${homeName} ${score} ${guestName}`, when, figureOf(match));
    });
    document.querySelector("#matches").innerHTML = rows.join("") || row("今天没有符合条件的比赛", "", "");
  },
});

/** What the model makes of the match in the page's address, for those who may read it. */
const readingOf = (title) => {
  const show = async (token) => {
    const matchId = Number(/matchId=(\d+)|cool\/(\d+)/.exec(location.hash)?.slice(1).find(Boolean));
    const modules = await ask("/ai/app/matchAi", { matchId }, token);
    const view = modules?.find(({ type }) => type === 11)?.view;
    document.querySelector("#reading").innerHTML = view
      ? row(`${view.homeName} vs ${view.guestName}`, view.hitStatText, stars(view.level)) +
        (view.ysplOptions ?? [])
          .map(({ name, percent, isSuggest }) => row(name, isSuggest ? "推荐" : "", percent))
          .join("")
      : row("没有这场比赛的数据", "", "");
  };
  return {
    title,
    html: `<div class="card"><h1>${title}</h1><p>模型推荐概率最高的一方；星越多，越要防冷。</p></div>
      <div id="reading"></div>`,
    hear: (reply) => reply.type === 1 && reply.token && show(reply.token),
    start() {
      void show();
      tell({ type: 1 });
    },
  };
};

const showMember = async ({ token }) => {
  const user = await ask("/user/usr-do/userInfo", {}, token);
  if (!user) return;
  const membership = user.vip ? `${user.vipTypeName}，${user.vipEndTime.slice(0, 10)}到期` : "尚未开通会员";
  document.querySelector("#user").textContent = `${user.name}　${membership}`;
};

const pages = {
  "/vip/center": {
    title: "会员中心",
    html: `<div class="card hero"><h1>赛澜汇会员</h1><p id="user">登录后查看会员权益</p></div>
      ${[
        ["month", "月卡", 18],
        ["season", "季卡", 48],
        ["year", "年卡", 168],
      ]
        .map(
          ([id, name, price]) =>
            `<div class="card row"><span>${name}　${price}钻</span><button data-id="${id}" data-price="${price}">开通${name}</button></div>`,
        )
        .join("")}<p id="note"></p>`,
    hear(reply) {
      payNotes(reply);
      if (reply.type === 1 && reply.token) void showMember(reply);
      if (reply.type === 8 && reply.state === 200) tell({ type: 1 });
    },
    start: () => tell({ type: 1 }),
    tap: ({ id, price }) => {
      const order = { id, price: Number(price), source: "vip" };
      tell({ type: 8, params: order, d: { price: order.price }, couponsList: [] });
    },
  },

  "/activity": {
    title: "竞猜季活动",
    html: `<div class="card hero"><h1>竞猜季</h1><p>三场全中，瓜分十万紫钻</p></div>
      <div class="card"><img src="/h5/poster.svg" alt="活动海报" width="343" height="180" />
        <button class="plain" data-type="5">保存海报</button></div>
      <div class="card row"><span>数据模型体验卡　9.9钻</span><button data-buy="1">立即购买</button></div>
      <div class="card"><button data-type="3">邀请好友</button>
        <button class="plain" data-jump="/expert/expertrank">看看谁在榜上</button>
        <a class="button plain" href="#/activity/rules">活动规则</a></div><p id="note"></p>`,
    hear: payNotes,
    tap: async ({ type, buy, jump: path }) => {
      if (type === "3") tell({ type: 3, title: "竞猜季", content: "三场全中", url: location.href });
      if (type === "5") tell({ type: 5, url: new URL("/h5/poster.svg", location.href).href });
      if (path) jump({ path, soruceId: "7", sourceName: "竞猜季活动" });
      if (buy) tell({ type: 2, orderId: (await (await fetch("/h5/order.json")).json()).id });
    },
  },
  "/activity/rules": {
    title: "活动规则",
    html: `<div class="card"><h1>活动规则</h1><p>每天选三场比赛，全部猜中即可参与瓜分。</p></div>`,
  },

  "/join": {
    title: "成为专家",
    html: `<div class="card hero"><h1>成为专家</h1><p>分享您的判断，让更多球迷看到</p></div>
      <div class="card"><button data-apply="1">申请入驻</button></div><p id="note"></p>`,
    tap: () => note("申请已提交，请等待审核"),
  },
  // Where experts publish.
  "/": {
    title: "发布方案",
    html: `<div class="card"><h1>发布方案</h1><textarea aria-label="方案内容" placeholder="写下您对比赛的判断"></textarea>
      <button data-publish="1">发布</button></div><p id="note"></p>`,
    tap: () => note("方案已提交，请等待审核"),
  },

  "/questions": {
    title: "常见问题",
    html: [
      ["买了方案，比赛取消或延期了怎么办？", "方案自动退款，钻会回到您的账户。"],
      ["钻和紫钻有什么不同？", "钻用来购买方案、套餐和礼物；紫钻可以兑换标有紫钻价格的方案。"],
      ["买过的方案在哪里看？", "在“我的”里打开“我的订单”。"],
      ["优惠券怎么用？", "付款时选择可用的优惠券，金额会直接减去。"],
      ["直播打不开或卡顿怎么办？", "换一个网络，或者退出直播间再进入。还不行，请联系在线客服。"],
    ]
      .map(([question, answer]) => `<div class="card"><strong>${question}</strong><p>${answer}</p></div>`)
      .join(""),
  },
  "/helpFeedBack": {
    title: "意见反馈",
    html: `<div class="card"><h1>意见反馈</h1><textarea aria-label="反馈内容" placeholder="请描述您遇到的问题"></textarea>
      <div id="pictures"></div><button class="plain" data-type="4">添加图片</button>
      <button data-send="1">提交</button></div><p id="note"></p>`,
    hear(reply) {
      if (reply.type === 4) document.querySelector("#pictures").append(picture(reply.image));
    },
    tap: ({ type, send }) => {
      if (type) tell({ type: Number(type) });
      if (send) tell({ type: 6 });
    },
  },

  // What is sold about a match.
  "/model/expertPlan/order": saleOf("方案分布", "看清专家们对本场比赛的倾向", 6),
  "/model/expertPlan/match": {
    title: "方案分布",
    html: `<div class="card"><h1>方案分布</h1><p>每位专家的第一选择计入分布，赛前实时更新，在比赛的“模型”页查看。</p></div>`,
  },
  "/model/cool/pay": saleOf("优势模型", "提前发现可能的冷门", 12),
  "/model/cool/about": {
    title: "优势模型",
    html: `<div class="card"><h1>优势模型</h1><p>模型根据赔率变化给出预警等级，等级越高，爆冷的可能越大。</p></div>`,
  },
  "/model/cool/match": readingOf("优势模型"),

  // All that the models have found, and more about one match.
  "/model/pv/list": modelList("优势SP", "模型推荐概率最高的一方；星越多，越要防冷。", 11, ({ level }) =>
    stars(level),
  ),
  "/model/pv/detail": readingOf("优势SP"),
  "/model/cool/list": modelList(
    "搏冷精选",
    "系数越高，热门一方赢不下来的可能越大。",
    1,
    ({ aiIndex }) => aiIndex,
  ),
  "/model/cool": readingOf("搏冷精选"),
  "/model/expertPlan/list": modelList(
    "方案分布",
    "今天每场比赛有多少位专家写了方案。",
    9,
    ({ planTotal }) => `${planTotal}位`,
  ),
  "/cycle/list": {
    title: "三场计划",
    html: `<div class="card"><h1>三场计划</h1><p>每期三场，前一场不中再看下一场。</p></div><div id="sheets"></div>`,
    async start() {
      const sheets = await ask("/plan/app-plan-list/list", { page: 1, pageSize: 20 });
      const look = location.hash.split("?")[1] ?? "";
      document.querySelector("#sheets").innerHTML = sheets
        .map(({ expertName, issueList: [{ issue, issueId: id, price, canBuy }] }) => {
          const offer = row(`${expertName}　第${issue}期`, "", canBuy ? `${price}钻` : "进行中");
          return `<a href="#/cycle/detail-${id}?${look}">${offer}</a>`;
        })
        .join("");
    },
  },

  // Where the order of a model leads.
  "/h5/vzModel/index.html": {
    title: "我的模型",
    html: `<div class="card"><h1>我的模型</h1><p>已开通的模型在比赛的“模型”页查看。</p></div>`,
  },

  // The address ends with the number of the issue.
  "/cycle/detail": {
    title: "计划单详情",
    html: `<div class="card"><h1>计划单</h1><p id="matches">加载中…</p><div id="sale"></div></div><p id="note"></p>`,
    hear(reply) {
      payNotes(reply);
      if (reply.type !== 8 || reply.state !== 200) return;
      document.querySelector("#sale").replaceChildren();
      note("已开通，推荐在“我的订单”查看");
    },
    async start() {
      const issue = await fetchIssue();
      const matches = issue?.list.flatMap(({ matchBries }) => matchBries) ?? [];
      document.querySelector("#matches").textContent =
        matches.map(({ homeName, guestName }) => `${homeName} vs ${guestName}`).join("，") ||
        "该计划单已下架";
      if (!issue) return;
      document.querySelector("h1").textContent = issue.title;
      document.querySelector("#sale").innerHTML = issue.canBuy
        ? `<button data-price="${issue.price}">${issue.price}钻 立即购买</button>`
        : "比赛已开始，停止售卖";
    },
    tap: ({ price }) => {
      const order = { id: issueId(), price: Number(price), source: "cycle" };
      tell({ type: 8, params: order, d: { price: order.price }, couponsList: [] });
    },
  },

  // For whoever builds pages: every message, and what the app answers.
  "/bridge": {
    title: "页面与应用",
    html: `<div class="card">${[
      { type: 1 },
      { type: 1, login: 2 },
      { type: 7 },
      { type: 8, payType: "1", d: { data: "out_trade_no=demo" } },
      { type: 9 },
      { type: 10 },
      { type: 11 },
      { type: 14 },
      { type: 15, style: "1" },
      { type: 16, soruceId: "7", sourceName: "演示" },
      { type: 99 },
    ]
      .map(
        (message) =>
          `<button class="plain" data-message='${JSON.stringify(message)}'>${JSON.stringify(message)}</button>`,
      )
      .join("")}<a class="button plain" href="weixin://dl/business">weixin://</a></div><p id="note"></p>`,
    hear: (reply) => note(JSON.stringify(reply)),
    tap: ({ message }) => tell(JSON.parse(message)),
  },
};

function picture(address) {
  const image = new Image();
  image.src = address;
  image.alt = "已上传的图片";
  return image;
}

function show() {
  const path = location.hash.slice(1).split("?")[0];
  const page = pages[path] ??
    pages[path.replace(/(-\w+|\/\d+)$/, "")] ?? {
      title: "演示页面",
      html: `<div class="card"><h1>演示页面</h1><p>${path.replace(/[^\w/-]/g, "")}</p></div>`,
    };
  document.title = page.title;
  // Without the app's title bar a page brings its own, below the phone's status bar.
  const isAlone = location.hash.includes("hideNavi=1");
  document.body.innerHTML =
    (isAlone
      ? `<header><button class="back" data-back="1" aria-label="返回">‹</button>${page.title}</header>`
      : "") + page.html;
  heard.clear();
  heard.add((reply) => {
    if (reply.type === 9) document.body.style.paddingTop = `${reply.top + 16}px`;
  });
  if (page.hear) heard.add(page.hear);
  tell({ type: 14 });
  if (isAlone) tell({ type: 9 });
  page.start?.();
  document.body.onclick = ({ target }) => {
    if (target.dataset.back) tell({ type: 6 });
    else if (target.matches("button")) page.tap?.(target.dataset);
  };
}

addEventListener("hashchange", show);
show();
