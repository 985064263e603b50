import { AppConfigStore } from "../../core/config/config_store.ts";
import { Settings } from "../../core/environment/settings.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";

/** What is shared. Without a link it is the invitation to the app. */
export interface ShareContent {
  title?: string;
  content?: string;
  /** The address of a small picture. */
  image?: string;
  url?: string;
}

/** Where the links of a scene lead, such as "wxzbj" for live rooms. What the backend says now serves the next call. */
export function shareBaseUrl(shareKey = ""): string {
  const config = Container.find(AppConfigStore);
  void config.shareDomains.refresh(shareKey);
  const usual = config.findConfig("share_url")?.content.trim().replace(/\/+$/, "");
  return config.shareDomains.of(shareKey) || usual || Settings.shareBase;
}

export const buildInviteLink = (content: ShareContent = {}, shareKey = ""): string =>
  content.url ||
  `${shareBaseUrl(shareKey)}/h5/invited/invite.html?from=share&uid=${encodeURIComponent(Session.userId || "0")}`;

/** Where something offensive is reported; empty when the editors have named no page. */
export const complaintPageUrl = (): string =>
  Container.find(AppConfigStore).findConfig("tousu_config")?.content ?? "";
