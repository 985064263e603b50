import { randomUUID } from "node:crypto";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { addDays } from "date-fns";
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { operator } from "../shop.ts";

const files = {
  "/h5/": { file: "site.html", type: "text/html" },
  "/h5/m/": { file: "site.html", type: "text/html" },
  "/h5/publisher/": { file: "site.html", type: "text/html" },
  "/h5/site.css": { file: "site.css", type: "text/css" },
  "/h5/site.js": { file: "site.js", type: "text/javascript" },
  "/h5/poster.svg": { file: "poster.svg", type: "image/svg+xml" },
  "/h5/stranger": { file: "stranger.html", type: "text/html" },
};

/** The operator's site, whose pages stand behind the "#" of its address, and a page of somebody else. */
export function webPages(backend: Backend) {
  for (const [path, { file, type }] of Object.entries(files))
    backend.serve(path, () => ({
      type: `${type}; charset=utf-8`,
      body: readFileSync(join(import.meta.dirname, "../h5", file)),
    }));
  backend.configure((origin) => ({
    app_start: [
      { button: "vip_center", content: `${origin}/h5/#/vip/center?from=app&hideNavi=1&stateStyle=1` },
      { button: "tousu_config", content: `${origin}/h5/m/#/helpFeedBack?from=app` },
    ],
  }));
  sellMembership(backend);
  sellTrials(backend);
}

const memberships: Record<string, { type: number; name: string; price: number; days: number }> = {
  month: { type: 1, name: "月卡会员", price: 18, days: 31 },
  season: { type: 2, name: "季卡会员", price: 48, days: 92 },
  year: { type: 3, name: "年卡会员", price: 168, days: 366 },
};

function sellMembership(backend: Backend) {
  backend.sell("vip", (id, user) => {
    const membership = memberships[id];
    if (!membership) return undefined;
    const { type, name, price, days } = membership;
    const end = addDays(Math.max(Date.now(), user.vipEnd), days).getTime();
    const deliver = () => {
      user.vipType = Math.max(user.vipType, type);
      user.vipEnd = end;
    };
    return { price, seller: operator, item: { typeName: name, times: `${days}天` }, end, deliver };
  });
}

/** The activity's page makes an order by itself, which the app then pays by its id. */
function sellTrials(backend: Backend) {
  const trial = { price: 9.9, name: "数据模型体验卡" };
  const paid = new Map<string, boolean>();
  backend.serve("/h5/order.json", () => {
    const id = randomUUID();
    paid.set(id, false);
    return { type: "application/json", body: JSON.stringify({ id }) };
  });
  backend.on("/user/app-outside/query", ({ id }) => {
    if (!paid.has(id)) throw new Refusal(404, "没有找到这笔订单");
    return { id, price: trial.price };
  });
  backend.sell("outsideModel", (id) => {
    if (!paid.has(id)) return undefined;
    const deliver = () => paid.set(id, true);
    return {
      price: trial.price,
      seller: operator,
      item: { id, name: trial.name },
      typePath: "/activity",
      isBought: paid.get(id),
      deliver,
    };
  });
}
