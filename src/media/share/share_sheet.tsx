/*
 * Shows a sheet with the ways to share a link and runs the one that the user picks. The link is
 * settled first and every entry that shares it closes over the same one. The sheet itself does no
 * sharing: a press closes its route with the entry, and show() runs that entry afterwards. Which
 * entries appear depends on whether WeChat is installed and whether the user is on the log
 * whitelist.
 */
import { isUserInLogWhitelist } from "../../core/config/log_whitelist.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { showToastMessage } from "../../kit/toast.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { WeChat, type WeChatScene } from "../../platform/wechat.ts";
import { copyAndSaySo } from "../../ui/copy_and_say_so.ts";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { uploadLogs } from "../log_upload/upload_logs.ts";
import { buildInviteLink, complaintPageUrl, type ShareContent } from "./share_content.ts";
import styles from "./share_sheet.module.css";
import { loadShareThumbnail } from "./share_thumbnail.ts";

interface ShareOptions {
  /** The scene whose domain the link gets. */
  shareKey?: string;
  barrierColor?: string;
}

interface ShareEntry {
  label: string;
  /** The picture's name in its folder. */
  icon: string;
  /**
   * Called only after the sheet has closed; a promise that it returns is awaited by show().
   */
  run: () => unknown;
}

export const ShareSheet = {
  /** Offers the ways to share something; without any content, the app itself. */
  async show(
    content: ShareContent = {},
    { shareKey = "", barrierColor = "rgb(0 0 0 / 25%)" }: ShareOptions = {},
  ): Promise<void> {
    // Building the link also asks for the scene's current domain, but doesn't wait for the answer,
    // so a new domain shows up in a later sheet.
    const entries = entriesFor(content, buildInviteLink(content, shareKey));
    const chosen = await showAppGeneralDialog<ShareEntry>(<ShareEntries entries={entries} />, {
      label: "分享",
      barrierColour: barrierColor,
    });
    // Cancelling closes the sheet without an entry, so there is nothing to run.
    await chosen?.run();
  },
};

const logUpload = { label: "上传日志", icon: "share_copy_url", run: () => uploadLogs("share_sheet") };

function entriesFor(content: ShareContent, url: string): ShareEntry[] {
  const share = async (scene: WeChatScene) => {
    const isShared = await WeChat.shareWebPage(
      {
        title: content.title ?? "分享给你一个解读赛事的APP",
        description: content.content ?? "赛澜汇，让赛事更简单。",
        // Passed as a function, so that putting the entries together fetches no picture. It ends
        // in undefined rather than an error when no picture can be had.
        loadThumbnail: () => loadShareThumbnail(content.image),
        url,
      },
      scene,
    );
    if (!isShared) showToastMessage("分享失败");
  };
  // Built in any case, but spread into the list only where WeChat is installed.
  const weChat = [
    { label: "微信", icon: "share_wechat", run: () => share("chat") },
    { label: "朋友圈", icon: "share_timeLine", run: () => share("moments") },
  ];
  return [
    { label: "复制链接", icon: "share_copy_url", run: () => copyAndSaySo(url) },
    ...(WeChat.isInstalled() ? weChat : []),
    {
      label: "举报",
      icon: "share_jvbao",
      // The address is looked up on the press, so it is the one configured at that moment.
      run: () => openWebPage({ url: complaintPageUrl(), title: "举报" }),
    },
    ...(isUserInLogWhitelist() ? [logUpload] : []),
  ];
}

function ShareEntries({ entries }: { entries: readonly ShareEntry[] }) {
  // This is the route of the sheet, not of the page below, so close() gives its value to the
  // dialog that show() awaits.
  const { close } = useRoute();
  return (
    <div className={styles.sheet}>
      <div className={styles.entries}>
        {entries.map((entry) => (
          <button key={entry.label} type="button" className={styles.entry} onClick={() => close(entry)}>
            <img
              src={assetUrl(`assets/images/common/share/${entry.icon}.png`)}
              alt=""
              width={48}
              height={48}
            />
            {entry.label}
          </button>
        ))}
      </div>
      <button type="button" className={styles.cancel} onClick={() => close()}>
        取消
      </button>
    </div>
  );
}
