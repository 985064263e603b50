import workerUrl from "./file_writer.ts?worker&url";
import { openPrivateFile, openPrivateFolder, partsOf } from "./private_file.ts";
import { WorkerOnDemand } from "./worker_on_demand.ts";

/**
 * The app's own files on the phone. A path starts with "documents" for what has to last, or with "cache" for what can
 * be fetched again: "documents/logs/app.slh". Folders come into being with their first file.
 */
interface FileStore {
  /** The file with its size and time of change; its content is read when it is asked for. */
  read(path: string): Promise<File | null>;
  /** The files right in this folder. */
  list(folder: string): Promise<File[]>;
  write(path: string, content: FileContent): Promise<void>;
  /** Adds to the end, and creates the file when there is none. All of the content is written or nothing. */
  append(path: string, content: FileContent): Promise<void>;
  remove(path: string): Promise<void>;
  /** Removes a folder with all that is in it. */
  removeFolder(path: string): Promise<void>;
}

type FileContent = string | Blob;

/** The private file system that the browser keeps for this origin. */
class PrivateFiles implements FileStore {
  /** Only a worker can add to a file without writing all of it anew, and on some phones write at all. */
  private readonly writer = new WorkerOnDemand(workerUrl);

  async read(path: string) {
    const handle = await orNull(openPrivateFile(path));
    return handle && orNull(handle.getFile());
  }

  async list(path: string) {
    const folder = await orNull(openPrivateFolder(path.split("/")));
    const files: File[] = [];
    for await (const entry of folder?.values() ?? []) {
      const file = entry.kind === "file" && (await orNull((entry as FileSystemFileHandle).getFile()));
      if (file) files.push(file);
    }
    return files;
  }

  async write(path: string, content: FileContent) {
    const handle = await openPrivateFile(path, { create: true });
    if (!("createWritable" in handle)) return this.writer.ask<void>({ path, content, isAppended: false });
    const writable = await handle.createWritable();
    await writable.write(content);
    await writable.close();
  }

  async append(path: string, content: FileContent) {
    return this.writer.ask<void>({ path, content, isAppended: true });
  }

  async remove(path: string) {
    const { folder, name } = partsOf(path);
    const handle = await orNull(openPrivateFolder(folder));
    if (handle) await orNull(handle.removeEntry(name));
  }

  async removeFolder(path: string) {
    const { folder, name } = partsOf(path);
    const around = await orNull(openPrivateFolder(folder));
    if (around) await orNull(around.removeEntry(name, { recursive: true }));
  }
}

/** For tests, and for browsers that keep no files for a page: without HTTPS, or in a private window. */
class MemoryFiles implements FileStore {
  private readonly files = new Map<string, File>();

  async read(path: string) {
    return this.files.get(path) ?? null;
  }

  async list(folder: string) {
    return [...this.files].filter(([path]) => folderOf(path) === folder).map(([, file]) => file);
  }

  async write(path: string, content: FileContent) {
    this.put(path, [content]);
  }

  async append(path: string, content: FileContent) {
    this.put(path, [this.files.get(path) ?? "", content]);
  }

  async remove(path: string) {
    this.files.delete(path);
  }

  async removeFolder(folder: string) {
    for (const path of [...this.files.keys()]) if (path.startsWith(`${folder}/`)) this.files.delete(path);
  }

  private put(path: string, parts: FileContent[]) {
    this.files.set(path, new File(parts, partsOf(path).name, { lastModified: Date.now() }));
  }
}

const folderOf = (path: string) => partsOf(path).folder.join("/");

async function orNull<T>(found: Promise<T>): Promise<T | null> {
  try {
    return await found;
  } catch (error) {
    if (error instanceof DOMException && error.name === "NotFoundError") return null;
    throw error;
  }
}

const openStore = async (): Promise<FileStore> => {
  await navigator.storage.getDirectory();
  return new PrivateFiles();
};

/** Some browsers have private files and refuse them all the same. */
const store = openStore().catch(() => new MemoryFiles());

export const Files: FileStore = {
  read: async (path) => (await store).read(path),
  list: async (folder) => (await store).list(folder),
  write: async (path, content) => (await store).write(path, content),
  append: async (path, content) => (await store).append(path, content),
  remove: async (path) => (await store).remove(path),
  removeFolder: async (path) => (await store).removeFolder(path),
};
