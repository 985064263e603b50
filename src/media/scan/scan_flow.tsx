/*
 * Opens the scan page, waits for the text that it closes with, and turns that text into a move
 * within the app. The page's wording comes from a configured resource, with a default for each
 * text that is missing. The parser decides what a code means; here each kind of action is only
 * carried out, after a login where a chat is to be opened.
 */
import { AppConfigStore } from "../../core/config/config_store.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { onDemand } from "../../kit/on_demand.tsx";
import { showToastMessage } from "../../kit/toast.ts";
import { openGroupApply, openGroupChat, openServiceChat } from "../../pages/chat_pages.ts";
import { defaultScanError, parseScanResult, type ScanAction } from "./scan_parser.ts";

/** The texts of the scan page. */
export interface ScanTips {
  top: string;
  bottom: string;
  error: string;
}

const defaultTips: ScanTips = {
  top: "将二维码对准扫码框中心",
  bottom: "识别在线客服码/群聊码",
  error: defaultScanError,
};

/** The editors' texts, each of which may be missing. */
export function scanTipsFromText(text = ""): ScanTips {
  // Text that holds no JSON map counts as an empty one, which gives all three defaults.
  const given = tryDecodeJsonMap(text) ?? {};
  const textOf = (name: keyof ScanTips) => {
    const value = given[name];
    // A value is trimmed first, so " 扫这里 " becomes "扫这里", while "", blanks or the number 5 fall
    // back to the default.
    return (typeof value === "string" && value.trim()) || defaultTips[name];
  };
  return { top: textOf("top"), bottom: textOf("bottom"), error: textOf("error") };
}

/**
 * The page's code is loaded through import(), and the page takes only a type from here, so the two
 * modules don't load each other in a circle.
 */
const QrScanPage = onDemand(() => import("./qr_scan_page.tsx").then((file) => file.QrScanPage));

/** Lets the user scan a code and goes where it leads. */
export async function openQrScan(): Promise<void> {
  const tips = scanTipsFromText(Container.find(AppConfigStore).findResource("qr_tips")?.content);
  const page = AppRouter.stack.push({
    name: "/qrScan",
    kind: "page",
    render: () => QrScanPage.render({ tips }),
  });
  const text = await page.result;
  // The page has no text to give after its notice about an unrecognised code, and then nothing
  // more happens.
  if (typeof text === "string" && text.trim() !== "")
    await performScanAction(parseScanResult(text), tips.error);
}

/** True when it led somewhere. */
async function performScanAction(action: ScanAction, errorText: string): Promise<boolean> {
  switch (action.type) {
    case "customer":
      if (!(await Session.ensureLoggedIn())) return false;
      await openServiceChat({ serviceId: action.serviceId, kefuId: action.kefuId, from: "userCenter" });
      return true;
    case "groupApply":
      return (await Session.ensureLoggedIn()) && joinGroup(action.groupDialogId);
    case "web":
      await AppRouter.push(action.url, action.title ? { title: action.title } : {});
      return true;
    case "appRoute":
      await AppRouter.push(action.path, action.params);
      return true;
    case "unsupported":
      // Only the general message gives way to the editors' wording. A specific one, such as that
      // for a missing id, is shown as it is.
      showToastMessage(action.message === defaultScanError ? errorText : action.message);
      return false;
  }
}

async function joinGroup(id: number): Promise<true> {
  const groupId = await openGroupApply({ groupId: id });
  // Without a group id no chat is opened, but the application page was shown, so the result is
  // still true.
  if (groupId) await openGroupChat({ groupId });
  return true;
}
