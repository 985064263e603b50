import { answerJobs } from "./ask_worker.ts";
import { openPrivateFile } from "./private_file.ts";

interface WriteRequest {
  path: string;
  content: string | Blob;
  /** Behind what the file holds, and not in its place. */
  isAppended: boolean;
}

/** What only a worker gets for a file; the types of the page don't know it. */
type Writable = FileSystemFileHandle & { createSyncAccessHandle(): Promise<SyncAccess> };

/** Chromium before 108 has only the writing done at once. */
interface SyncAccess {
  getSize(): number | Promise<number>;
  write(bytes: BufferSource, options: { at: number }): number;
  truncate(size: number): void | Promise<void>;
  flush(): void | Promise<void>;
  close(): void | Promise<void>;
}

let last: Promise<void> = Promise.resolve();

/** The worker that writes `Files`, one after the other: a file can't be opened twice for writing. */
answerJobs((request: WriteRequest) => {
  const writing = last.then(() => write(request));
  last = writing.catch(() => {});
  return writing;
});

async function write({ path, content, isAppended }: WriteRequest): Promise<void> {
  const bytes = new Uint8Array(await new Blob([content]).arrayBuffer());
  const handle = (await openPrivateFile(path, { create: true })) as Writable;
  const file = await handle.createSyncAccessHandle();
  const start = isAppended ? await file.getSize() : 0;
  try {
    await file.truncate(start);
    const written = file.write(bytes, { at: start });
    if (written < bytes.length) throw new Error("The phone's storage is full");
    await file.flush();
  } catch (error) {
    await file.truncate(start);
    throw error;
  } finally {
    await file.close();
  }
}
