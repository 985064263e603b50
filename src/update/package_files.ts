import { Settings } from "../core/environment/settings.ts";
import { Files } from "../platform/files.ts";

const folder = "documents/downloads";
const smallestSize = 1_048_576;
/** The server may be silent for so long. */
const patienceMs = 30_000;

const nameOf = (version: string) => `app_update_${version.replace(/[^\w.-]/g, "_")}.apk`;

/** Not the network's: its message tells the user what is wrong. */
export class PackageFault extends Error {
  override name = "PackageFault";
}

/** The downloaded packages of the app. One that lies here is whole. */
export const PackageFiles = {
  async has(version: string): Promise<boolean> {
    return isPackage(await Files.read(`${folder}/${nameOf(version)}`));
  },

  /** Loads a package. `onProgress` is told the part that has come, from 0 to 1, when the server says how much there is. */
  async download(address: string, version: string, onProgress: (part: number) => void): Promise<void> {
    if (!isSafe(address)) throw new Error(`${address} is no safe address for a package`);
    const file = await fetchWhole(address, onProgress);
    if (!(await isPackage(file))) throw new PackageFault("安装包已损坏，请稍后重试");
    await Files.write(`${folder}/${nameOf(version)}`, file).catch((cause) => {
      throw new PackageFault("存储空间不足，请清理后重试", { cause });
    });
  },

  async removeAll(): Promise<void> {
    for (const { name } of await Files.list(folder)) await Files.remove(`${folder}/${name}`);
  },
};

const isSafe = (address: string) => address.startsWith("https://") || Settings.isDemo;

async function fetchWhole(address: string, onProgress: (part: number) => void): Promise<Blob> {
  const waiting = new AbortController();
  let timer = setTimeout(() => waiting.abort(), patienceMs);
  try {
    const response = await fetch(address, { signal: waiting.signal });
    if (!response.ok || !response.body) throw new Error(`The server answers ${response.status}`);
    const size = Number(response.headers.get("content-length"));
    const parts: Uint8Array<ArrayBuffer>[] = [];
    let received = 0;
    const reader = response.body.getReader();
    for (let next = await reader.read(); !next.done; next = await reader.read()) {
      clearTimeout(timer);
      timer = setTimeout(() => waiting.abort(), patienceMs);
      parts.push(next.value);
      received += next.value.length;
      if (size > 0) onProgress(Math.min(1, received / size));
    }
    if (received < size) throw new Error(`Only ${received} of ${size} bytes have come`);
    return new Blob(parts);
  } finally {
    clearTimeout(timer);
  }
}

/** A package is a ZIP archive, and never small. */
async function isPackage(file: Blob | null): Promise<boolean> {
  if (!file || file.size < smallestSize) return false;
  return (await file.slice(0, 2).text()) === "PK";
}
