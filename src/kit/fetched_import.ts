import { fetchFile } from "./late_files.ts";
import { pause } from "./pause.ts";
import { staticImports } from "./static_imports.ts";

/** A phone that changes from one network to another has none for a moment. */
const beforeNextTryMs = 1_000;

/** The app's files that have come or are on their way, each with those that it imports. The first ones come with index.html. */
const arrivals = new Map(
  Array.from(document.querySelectorAll("link"), (link) => [
    link.getAttribute("href")!,
    Promise.resolve<string[]>([]),
  ]),
);

/**
 * Stands in the built app around each `import()` (`vite/fetched_imports.ts`). Up to Chromium 153 a script that didn't come once
 * never comes any more until the app starts anew. `fetch` forgets its failures, and what it has got, `import()` takes out of
 * the browser's cache: so first everything is fetched that the script needs.
 */
export async function importFetched<T>(load: () => Promise<T>, files: string[]): Promise<T> {
  const wanted = new Set<string>();
  const fetchAll = (addresses: string[]): Promise<unknown> =>
    Promise.all(
      addresses.map(async (address) => {
        if (wanted.has(address)) return; // files may import one another
        wanted.add(address);
        await fetchAll(await arrivalOf(address));
      }),
    );
  await fetchAll(files.map((file) => `/${file}`));
  return load();
}

function arrivalOf(address: string): Promise<string[]> {
  let arrival = arrivals.get(address);
  if (!arrival) {
    arrival = address.endsWith("css") ? addStyles(address) : fetchScript(address);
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
  const link = document.createElement("link");
  link.rel = "stylesheet";
  link.crossOrigin = "";
  link.href = address;
  const lost = document.querySelector(`link[href="${address}"]`);
  // Not into the head: as long as one there is on its way, Safari draws nothing new.
  if (lost) lost.replaceWith(link);
  else (document.body ?? document.head).append(link);
  await new Promise((end) => {
    link.onload = end;
    link.onerror = end;
  });
  return Boolean(link.sheet?.cssRules.length); // Chromium says of an empty one, and of what is none, that it has come
}

async function fetchAnew(address: string): Promise<string> {
  await pause(beforeNextTryMs);
  return fetchFile(address, "reload");
}
