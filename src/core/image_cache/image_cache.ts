import { AppLogger } from "../log/app_logger.ts";
import { ImageFiles } from "./image_files.ts";

const day = 24 * 60 * 60 * 1000;
const fetchTimeout = 15_000;

/** Pictures of the network that are kept on the phone, so that they are there at once and offline. */
export class ImageCache {
  private readonly files: ImageFiles;
  private readonly staleMs: number;
  private readonly maxFiles: number;
  private readonly loads = new Map<string, Promise<string | null>>();
  /** What this page shows a picture by. */
  private readonly urls = new Map<string, string>();

  constructor(name: string, { staleMs = 30 * day, maxFiles = 200 } = {}) {
    this.files = new ImageFiles(name);
    this.staleMs = staleMs;
    this.maxFiles = maxFiles;
  }

  /** Where the page finds the picture of this address; none when it isn't here and can't be fetched. */
  fileOf(address: string): Promise<string | null> {
    const load = this.loads.get(address) ?? this.load(address).finally(() => this.loads.delete(address));
    this.loads.set(address, load);
    return load;
  }

  clear(): Promise<void> {
    return this.removeOldest(0);
  }

  private async load(address: string) {
    const kept = await this.files.find(address).catch(logFailure);
    const fetched = kept?.isFresh ? null : await fetchPicture(address);
    if (fetched) {
      await this.keep(address, fetched).catch(logFailure); // a full phone still shows it
      return this.show(address, fetched);
    }
    return kept ? (this.urls.get(address) ?? this.show(address, kept.picture)) : null;
  }

  private async keep(address: string, picture: Blob) {
    await this.files.keep(address, picture, Date.now() + this.staleMs);
    await this.removeOldest(this.maxFiles);
  }

  private async removeOldest(maxFiles: number) {
    for (const address of await this.files.removeOldest(maxFiles)) this.hide(address);
  }

  private show(address: string, picture: Blob) {
    this.hide(address);
    const url = URL.createObjectURL(picture);
    this.urls.set(address, url);
    return url;
  }

  /** Frees the memory; a picture that is drawn stays on the screen. */
  private hide(address: string) {
    URL.revokeObjectURL(this.urls.get(address) ?? "");
    this.urls.delete(address);
  }
}

/** Null when there is no network, or something else than a picture at the address. */
export async function fetchPicture(address: string): Promise<Blob | null> {
  try {
    const response = await fetch(address, { cache: "no-cache", signal: AbortSignal.timeout(fetchTimeout) });
    const picture = await response.blob();
    const isPage = /^text|json/.test(picture.type); // the answer of a Wi-Fi's login page, for example
    return response.ok && !isPage ? picture : null;
  } catch {
    return null;
  }
}

function logFailure(error: unknown) {
  AppLogger.warning("ImageCache", "A picture could not be stored or read", undefined, error);
}
