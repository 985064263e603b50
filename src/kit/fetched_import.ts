import { fetchFile, hasRules, pauseBeforeNextTry } from "./late_files.ts";
import { staticImports } from "./static_imports.ts";

/** The app's files that have come or are on their way, each with those that it imports. The first ones come with index.html. */
const arrivals = new Map(
  Array.from(document.querySelectorAll("link"), (link) => [
    link.getAttribute("href")!,
    Promise.resolve<string[]>([]),
  ]),
);

/**
 * Stands in the built app around each `import()` (`vite/fetched_imports.ts`). Where a script that didn't come once never comes
 * any more until the app starts anew, everything is fetched first that it needs: `fetch` forgets its failures, and what it has
 * got, `import()` takes out of the browser's cache. Elsewhere that would only take time, and is done after a failure.
 */
export async function importFetched<T>(load: () => Promise<T>, files: string[]): Promise<T> {
  const addresses = files.map((file) => `/${file}`);
  if (asksAgain()) {
    const [styles, scripts] = [addresses.filter(isStyle), addresses.filter((address) => !isStyle(address))];
    for (const address of scripts) if (!findLink(address)) addLink("modulepreload", address);
    await Promise.all(styles.map(arrivalOf));
    try {
      return await load();
    } catch {
      // The browser may also have kept a café's login page in its place.
    }
  }
  const wanted = new Set<string>();
  const fetchAll = (more: string[]): Promise<unknown> =>
    Promise.all(
      more.map(async (address) => {
        if (wanted.has(address)) return; // files may import one another
        wanted.add(address);
        await fetchAll(await arrivalOf(address));
      }),
    );
  await fetchAll(addresses);
  return load();
}

/** Safari does, Chromium from 154 on, and Firefox doesn't. */
function asksAgain(): boolean {
  const { userAgent } = navigator;
  const [, version] = /Chrome\/(\d+)/.exec(userAgent) ?? [];
  return version ? Number(version) > 153 : userAgent.includes("AppleWebKit");
}

const isStyle = (address: string) => address.endsWith("css");

function arrivalOf(address: string): Promise<string[]> {
  let arrival = arrivals.get(address);
  if (!arrival) {
    arrival = isStyle(address) ? addStyles(address) : fetchScript(address);
    arrivals.set(address, arrival);
    arrival.catch(() => arrivals.delete(address)); // whoever needs it asks again
  }
  return arrival;
}

async function fetchScript(address: string): Promise<string[]> {
  const code = await fetchFile(address).catch(() => fetchAnew(address));
  return Array.from(code.matchAll(staticImports), ([, name]) => `/assets/${name}`);
}

async function addStyles(address: string): Promise<string[]> {
  if (!(await haveStylesCome(address))) {
    await fetchAnew(address);
    if (!(await haveStylesCome(address))) throw new Error(`${address} has no styles`);
  }
  return [];
}

async function haveStylesCome(address: string): Promise<boolean> {
  const link = addLink("stylesheet", address);
  await new Promise((end) => {
    link.onload = end;
    link.onerror = end;
  });
  return hasRules(link);
}

const findLink = (address: string) => document.querySelector(`link[href="${address}"]`);

function addLink(rel: string, address: string): HTMLLinkElement {
  const link = document.createElement("link");
  link.rel = rel;
  link.crossOrigin = "";
  link.href = address;
  const lost = findLink(address);
  // Not into the head: as long as a style sheet there is on its way, Safari draws nothing new.
  if (lost) lost.replaceWith(link);
  else (document.body ?? document.head).append(link);
  return link;
}

async function fetchAnew(address: string): Promise<string> {
  await pauseBeforeNextTry();
  return fetchFile(address, "reload");
}
