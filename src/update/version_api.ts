import { Settings } from "../core/environment/settings.ts";
import { anyAsDecimal, bool, type Infer, optional, record, rowsOf, text } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";

export const VersionInfo = record({
  apkUrl: text,
  /** Above 0 the user can't go on without the update. */
  force: anyAsDecimal,
  latestVersion: text,
  /** 1 when there is something newer than what asks. */
  needUpdate: anyAsDecimal,
  updateDesc: text,
  /** Of an entry of the history. */
  version: text,
  ignore: bool,
  createTime: text,
});
export type VersionInfo = Infer<typeof VersionInfo>;

const updateChannel = "10001";
const historyChannel = "20000";

export const VersionApi = {
  /** What the server offers to those who have `version`. */
  fetch: (version: string) =>
    AppNetwork.post("/resource/app-do/version", {
      model: optional(VersionInfo),
      data: { channelId: updateChannel, appId: Settings.appId, version },
      encrypted: false,
      showToast: false,
    }),

  fetchHistory: () =>
    AppNetwork.post("/resource/app-do/versionList", {
      model: rowsOf(VersionInfo),
      data: { channelId: historyChannel, appId: Settings.appId },
      encrypted: false,
    }),
};
