import { FileCache } from "../../core/file_cache/file_cache.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import type { LiveGiftModel } from "./gift_models.ts";

/** The effects and sounds of the gifts. */
const files = new FileCache("giftFiles", { refused: /^text\/html/ });

/** Fetches what isn't on the phone yet, one file after the other: the picture of the room needs the line as well. */
export async function fetchGiftFiles(
  gifts: readonly LiveGiftModel[],
  isWanted: () => boolean,
): Promise<void> {
  for (const address of gifts.flatMap(({ url, sound }) => [url, sound])) {
    if (!isWanted()) return;
    if (address !== "") await files.contentOf(address);
  }
}

export interface GiftAnimation {
  /** For the player, which changes it. */
  data: object;
  durationMs: number;
}

/** The animation of a gift; null when there is none or it can't be read. */
export async function readGiftAnimation({ url }: LiveGiftModel): Promise<GiftAnimation | null> {
  const file = url === "" ? null : await files.contentOf(url);
  const data = file && tryDecodeJsonMap(await file.text());
  const durationMs = data ? (1000 * (Number(data.op) - Number(data.ip))) / Number(data.fr) : 0;
  return data && Array.isArray(data.layers) && durationMs > 0 && durationMs < Number.POSITIVE_INFINITY
    ? { data, durationMs }
    : null;
}

export const readGiftSound = async ({ sound }: LiveGiftModel): Promise<Blob | null> =>
  sound === "" ? null : files.contentOf(sound);
