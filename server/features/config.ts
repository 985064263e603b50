import type { Backend, Caller } from "../backend.ts";

const json = JSON.stringify;

/** The rules that are on: tags, matches of plans, plan counts, rankings, the three-match block, leagues, picks of bought plans, 钻. */
const showRules = [1, 2, 3, 4, 6, 7, 9, 12];

/** What the app learns from the backend about itself: its configuration, share address and newest version. */
export function configEndpoints(backend: Backend) {
  backend.on("/resource/app-do/list", ({ id }, caller) =>
    backend
      .configList(id, originOf(caller))
      .map((entry, index) => ({ id: index + 1, sort: index + 1, needLogin: 0, ...entry })),
  );

  let startTab = "/match";
  backend.control(
    "POST /demo/start_tab",
    '{"path": "/home"}: the main tab that the app opens with from its next start on',
    ({ path }) => {
      startTab = path;
    },
  );

  backend.configure((origin) => ({
    app_start: [
      { button: "vip_config", content: "1" },
      { button: "points_config", content: "1" },
      { button: "share_url", content: origin },
      { button: "allow_domain", content: json({ domain: [new URL(origin).hostname] }) },
      { button: "unit_control", extInfo: json({ state: 1, show_log_user: ["1000001"] }) },
    ],
    show_rule: [
      { button: "show_rule_0", content: json({ mainTag: startTab }) },
      ...showRules.map((rule) => ({ button: `show_rule_${rule}` })),
      { button: "show_rule_5", content: json({ ids: [1, 2, 3, 4, 5] }) },
    ],
    app_tabbar_config: [
      { button: "tab", content: json({ iconh: 24, iconTopPadding: 0, iconBottomPadding: 0 }) },
    ],
  }));

  backend.on("/plan/app-expert-do/domainGet", (_, caller) => originOf(caller));

  // Taken note of, in a real backend.
  backend.on("/resource/promote/activate", () => null);
  backend.on("/stat/app-base/eventTrack", () => null);
  backend.on("/stat/app-base/behaviorAdd", () => null);
}

/** The demo backend's own address, as this app reaches it. */
export const originOf = (caller: Caller) => `http://${caller.headers.host}`;
