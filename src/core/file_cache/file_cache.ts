import { pause } from "../../kit/pause.ts";
import { AppLogger } from "../log/app_logger.ts";
import { KeptFiles } from "./kept_files.ts";

const day = 24 * 60 * 60 * 1000;
const fetchTimeout = 15_000;
/** The database's code may have to come first: what is wanted now is rather fetched again meanwhile. */
const searchPatienceMs = 300;

/** The answer of a Wi-Fi's login page, for example. */
const noPictures = /^text|json/;

/** Files of the network, mostly pictures, that are kept on the phone, so that they are there at once and offline. */
export class FileCache {
  private readonly files: KeptFiles;
  private readonly staleMs: number;
  private readonly maxFiles: number;
  private readonly refused: RegExp;
  /** What is fetched or stored now: whoever asks for it meanwhile gets the same. */
  private readonly loads = new Map<string, Promise<Blob | null>>();
  /** Ends when all that was given is on the phone, or can't be stored. */
  stored: Promise<void> = Promise.resolve();

  /** A cache for other files than pictures says which types are `refused`. */
  constructor(name: string, { staleMs = 30 * day, maxFiles = 200, refused = noPictures } = {}) {
    this.files = new KeptFiles(name);
    this.staleMs = staleMs;
    this.maxFiles = maxFiles;
    this.refused = refused;
  }

  /** The file of this address; none when it isn't here and can't be fetched. It doesn't wait until the file is stored. */
  contentOf(address: string): Promise<Blob | null> {
    const load = this.loads.get(address) ?? this.load(address);
    this.loads.set(address, load);
    return load;
  }

  async clear(): Promise<void> {
    await this.stored;
    await this.files.removeOldest(0);
  }

  private async load(address: string) {
    const search = this.files.find(address).catch(logFailure);
    const known = await Promise.race([search, pause(searchPatienceMs)]);
    const download = known?.isFresh ? null : downloadFile(address, this.refused);
    this.stored = Promise.all([download, this.stored]).then(([file]) => this.keep(address, file));
    const late = search.then((kept) => (kept?.isFresh ? kept.file : download)); // the line may be slower still
    return (await Promise.race([download, late])) ?? (await search)?.file ?? null;
  }

  private async keep(address: string, file: Blob | null) {
    try {
      if (!file) return;
      await this.files.keep(address, file, Date.now() + this.staleMs);
      await this.files.removeOldest(this.maxFiles);
    } catch (error) {
      logFailure(error); // a full phone still shows it
    } finally {
      this.loads.delete(address);
    }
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
