import { answerJobs } from "./ask_worker.ts";

interface Request {
  handle: FileSystemFileHandle & { createSyncAccessHandle(): Promise<SyncAccess> };
  content: string | Blob;
}

/** What only a worker gets for a file; the types of the page don't know it. */
interface SyncAccess {
  getSize(): number;
  write(bytes: BufferSource, options: { at: number }): number;
  truncate(size: number): void;
  flush(): void;
  close(): void;
}

let last: Promise<void> = Promise.resolve();

/** The worker behind `Files.append`. It works one job after the other: a file can't be opened twice for writing. */
answerJobs((request: Request) => {
  const appending = last.then(() => append(request));
  last = appending.catch(() => {});
  return appending;
});

async function append({ handle, content }: Request): Promise<void> {
  const bytes = new Uint8Array(await new Blob([content]).arrayBuffer());
  const file = await handle.createSyncAccessHandle();
  const size = file.getSize();
  try {
    const written = file.write(bytes, { at: size });
    if (written < bytes.length) throw new Error("The phone's storage is full");
    file.flush();
  } catch (error) {
    file.truncate(size);
    throw error;
  } finally {
    file.close();
  }
}
