import { handIn } from "./hand_in.ts";
import { pause } from "./pause.ts";
import { showToastMessage } from "./toast.ts";

const firstWaitMs = 2_000;
const longestWaitMs = 60_000;
/** How long files may take on a slow line. */
const patienceMs = 60_000;
/** On a dead one a browser itself waits for minutes. */
const silenceMs = 10_000;
/** On a slow one the files that are on their way hold up every answer. */
const answerMs = 30_000;

/**
 * Fetches one of the app's own files. What answers in the server's place, such as a café's login page, is none, and may stay
 * with the browser until "reload" asks for the file anew.
 */
export async function fetchFile(address: string, cache?: RequestCache): Promise<string> {
  const reply = await fetch(address, { cache, signal: AbortSignal.timeout(patienceMs) });
  const text = await reply.text(); // Safari keeps only what has been read to its end
  if (isNoFile(reply)) throw new Error(`${address} didn't come`);
  return text;
}

/** Before a file is asked for once more: a phone that changes from one network to another has none for a moment. */
export const pauseBeforeNextTry = () => pause(1_000);

/** Of a lost style sheet the rules can't be read. Chromium also says of an empty one, and of what is none, that it has come. */
export function hasRules({ sheet }: HTMLLinkElement): boolean {
  try {
    return Boolean(sheet?.cssRules.length);
  } catch {
    return false;
  }
}

const isNoFile = ({ ok, headers }: Response) => !ok || /html/.test(headers.get("content-type")!);

/** For what nobody waits for, though the app can't do without, such as files: on a bad line it is asked for until it comes. */
export async function untilLoaded<T>(load: () => Promise<T>): Promise<T> {
  for (let waitMs = firstWaitMs; ; waitMs = Math.min(2 * waitMs, longestWaitMs)) {
    try {
      return await load();
    } catch {
      await pause(waitMs);
    }
  }
}

/** Whether the server of the app's files answers, and nobody in its place. */
export const isServerThere = (waitMs = silenceMs): Promise<boolean> =>
  fetch("/icon_32.png", {
    method: "HEAD",
    cache: "no-store",
    signal: AbortSignal.timeout(waitMs),
  }).then(
    (reply) => !isNoFile(reply),
    () => false,
  );

/** For files that the user waits for: on a line that has died they count as lost. */
export async function inTime<T extends object>(files: Promise<T>): Promise<T> {
  const loaded =
    (await Promise.race([files, pause(silenceMs)])) ||
    ((await Promise.race([files, isServerThere(answerMs)])) &&
      (await Promise.race([files, pause(patienceMs)])));
  if (!loaded) throw new Error("The files are too late");
  return loaded;
}

/** Starts the whole app again, with the files of its newest release. */
export const renewApp = handIn("renewApp", async () => {});

/**
 * To be called whenever the user has waited in vain for the same files. A new release takes those of the last one with it:
 * when he tries again and that doesn't help, the app is loaded anew.
 */
export function renewAtSecondFailure(): () => void {
  let hasFailed = false;
  return () => {
    if (hasFailed) void renewApp();
    hasFailed = true;
  };
}

/** To be called whenever the same files, which the user's tap needs, don't come: he is told. */
export function tellMissingFiles(): () => void {
  const onFailure = renewAtSecondFailure();
  return () => {
    onFailure();
    showToastMessage("加载失败");
  };
}

/** Loads files that the user's tap needs: he is told when they don't come, and null is given. */
export function loadOrTell<T extends object>(load: () => Promise<T>): () => Promise<T | null> {
  const tell = tellMissingFiles();
  return () =>
    inTime(load()).catch(() => {
      tell();
      return null;
    });
}
