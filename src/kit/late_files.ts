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

/** Scripts and styles in whose place a web page may have come. Safari doesn't tell: there it is each that was asked for. */
const doubtful = new Set<string>();
/** Loads on their way. When all have come, no file is doubtful; after a failure nobody can say so any more. */
let arriving = 0;
let mending: Promise<boolean> | undefined;

/**
 * For the start of the app. What answers in the server's place, such as a café's login page, may stay with the browser as one
 * of the app's files: `mendFiles` has to know which.
 */
export function noteDoubtfulFiles(): void {
  const note = (entries: PerformanceObserverEntryList) => {
    for (const { name, initiatorType, contentType } of entries.getEntries() as PerformanceResourceTiming[])
      if (/(js|css) (?!fetch).*(html|undefined)/.test(`${name} ${initiatorType} ${contentType}`))
        doubtful.add(name);
  };
  new PerformanceObserver(note).observe({ type: "resource" });
}

/** Fetches the files anew in whose place the browser has kept a page, and tells whether they may have come. */
export function mendFiles(): Promise<boolean> {
  arriving = Infinity;
  mending ??= mendDoubtful().finally(() => {
    mending = undefined;
  });
  return mending;
}

/** Not before the server itself answers: the browser would keep even more pages. */
async function mendDoubtful(): Promise<boolean> {
  if (!doubtful.size || !(await isServerThere())) return false;
  const mended = [...doubtful].map((address) => mend(address).catch(() => false)); // the others may come
  return (await Promise.all(mended)).includes(true);
}

async function mend(address: string): Promise<boolean> {
  const comes = async (cache: RequestCache) => {
    const reply = await fetch(address, { cache, signal: AbortSignal.timeout(patienceMs) });
    await reply.text(); // Safari keeps only what has been read to its end
    return !isNoFile(reply);
  };
  return ((await comes("force-cache")) || (await comes("reload"))) && doubtful.delete(address);
}

const isNoFile = ({ ok, headers }: Response) => !ok || /html/.test(headers.get("content-type")!);

/** Loads files of the app, and once more when the browser had kept something else in their place. */
export function importFiles<T>(load: () => Promise<T>): Promise<T> {
  arriving++;
  return load().then(
    (files) => {
      if (!--arriving) doubtful.clear();
      return files;
    },
    async (error) => {
      if (await mendFiles()) return load();
      throw error;
    },
  );
}

/** For what nobody waits for, though the app can't do without, such as files: on a bad line it is asked for until it comes. */
export async function untilLoaded<T>(load: () => Promise<T>): Promise<T> {
  for (let waitMs = firstWaitMs; ; waitMs = Math.min(2 * waitMs, longestWaitMs)) {
    try {
      return await importFiles(load);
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
    inTime(importFiles(load)).catch(() => {
      tell();
      return null;
    });
}
