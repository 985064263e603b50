import { decryptAesText } from "../../core/crypto/aes_envelope.ts";
import { Settings } from "../../core/environment/settings.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { Unasked } from "../../kit/unasked.ts";
import { copyText, readClipboardIfAllowed } from "../../platform/clipboard.ts";
import { inviteToLiveRoom } from "./live_room_invitation.tsx";

/** Whatever somebody has had the user copy is searched for it at every start: no mark may stand in the middle. */
const shareCode = /(?:Ϡ∵|∃⊤)([^∵⊤]*)(?:∵Ϣ|⊤∄)/;
const liveRoomCode = "1";

/** The text of a share code that somebody copied from a message. */
function decryptShareCode(cipherText: string): Promise<string> {
  const { key, iv } = Settings.shareCode;
  const utf8 = new TextEncoder();
  return decryptAesText(cipherText, utf8.encode(key), utf8.encode(iv));
}

/** Follows the invitation that the user has copied elsewhere. Its code stays where it is until it has been shown. */
export async function followCopiedShareCode(): Promise<boolean> {
  const text = await readClipboardIfAllowed();
  const [, cipherText] = shareCode.exec(text) ?? [];
  if (!cipherText) return false;
  try {
    const [kind, liveId = "", salesId = ""] = (await decryptShareCode(cipherText)).split(/[∵ℤ]/);
    if (kind !== liveRoomCode) return false;
    const invitation = { liveId: liveId.trim(), salesId: salesId.trim() };
    if (!(await Unasked.run(() => inviteToLiveRoom(invitation)))) return false;
  } catch (error) {
    AppLogger.warning("Deeplink", "AES解密失败", undefined, error);
    return false;
  }
  if ((await readClipboardIfAllowed()) === text) await copyText("");
  return true;
}
