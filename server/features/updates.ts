import type { Backend } from "../backend.ts";
import { timeText } from "../world/days.ts";
import { originOf } from "./config.ts";

interface Release {
  /** "1.1.0" */
  version: string;
  /** Nobody gets on without it. */
  force?: boolean;
}

const day = 24 * 60 * 60 * 1_000;
const packageSize = 12_000_000;

const history = [
  { version: "1.0.0", days: 0.1, notes: ["比赛、专家、直播间和我的，第一次见面", "演示数据随时可以重来"] },
  { version: "0.9.2", days: 3, notes: ["修复已知问题"] },
  { version: "0.9.0", days: 20, notes: ["篮球比赛页上线", "方案可以用优惠券解锁"] },
  { version: "0.8.0", days: 60, notes: [] },
];

/** New versions of the app: none, until one is released. */
export function updateEndpoints(backend: Backend): void {
  let release: Release | undefined;
  backend.control(
    "POST /demo/release",
    '{"version": "1.1.0", "force": true}: the app is offered this version; {} takes it back',
    (order: Partial<Release>) => {
      release = order.version ? { ...order, version: order.version } : undefined;
    },
  );

  backend.on("/resource/app-do/version", ({ version }, caller) => ({
    needUpdate: Number(release !== undefined),
    latestVersion: release?.version ?? version,
    force: Number(release?.force ?? false),
    apkUrl: `${originOf(caller)}/releases/app.apk`,
    updateDesc: "1. 比赛页打开更快\n2. 直播间可以小窗播放\n3. 修复已知问题",
  }));
  backend.on("/resource/app-do/versionList", () =>
    history.map(({ version, days, notes }) => ({
      version,
      updateDesc: notes.length > 0 ? `<ul>${notes.map((note) => `<li>${note}</li>`).join("")}</ul>` : "",
      createTime: timeText(Date.now() - days * day),
    })),
  );
  backend.serve("/releases/app.apk", () => ({
    type: "application/vnd.android.package-archive",
    body: Buffer.concat([Buffer.from("PK"), Buffer.alloc(packageSize)]),
  }));
}
