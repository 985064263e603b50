import { AppLogger } from "../log/app_logger.ts";
import { KeptFiles } from "./kept_files.ts";

const day = 24 * 60 * 60 * 1000;
const fetchTimeout = 15_000;

/** The answer of a Wi-Fi's login page, for example. */
const noPictures = /^text|json/;

/** Files of the network, mostly pictures, that are kept on the phone, so that they are there at once and offline. */
export class FileCache {
  private readonly files: KeptFiles;
  private readonly staleMs: number;
  private readonly maxFiles: number;
  private readonly refused: RegExp;
  private readonly loads = new Map<string, Promise<Blob | null>>();

  /** A cache for other files than pictures says which types are `refused`. */
  constructor(name: string, { staleMs = 30 * day, maxFiles = 200, refused = noPictures } = {}) {
    this.files = new KeptFiles(name);
    this.staleMs = staleMs;
    this.maxFiles = maxFiles;
    this.refused = refused;
  }

  /** The file of this address; none when it isn't here and can't be fetched. */
  contentOf(address: string): Promise<Blob | null> {
    const load = this.loads.get(address) ?? this.load(address).finally(() => this.loads.delete(address));
    this.loads.set(address, load);
    return load;
  }

  async clear(): Promise<void> {
    await this.files.removeOldest(0);
  }

  private async load(address: string) {
    const kept = await this.files.find(address).catch(logFailure);
    const fetched = kept?.isFresh ? null : await downloadFile(address, this.refused);
    if (!fetched) return kept?.file ?? null;
    await this.keep(address, fetched).catch(logFailure); // a full phone still shows it
    return fetched;
  }

  private async keep(address: string, file: Blob) {
    await this.files.keep(address, file, Date.now() + this.staleMs);
    await this.files.removeOldest(this.maxFiles);
  }
}

/** Null when there is no network, or something else at the address than what is wanted. */
export async function downloadFile(address: string, refused = noPictures): Promise<Blob | null> {
  try {
    const response = await fetch(address, { cache: "no-cache", signal: AbortSignal.timeout(fetchTimeout) });
    const file = await response.blob();
    return response.ok && !refused.test(file.type) ? file : null;
  } catch {
    return null;
  }
}

function logFailure(error: unknown) {
  AppLogger.warning("FileCache", "A file could not be stored or read", undefined, error);
}
