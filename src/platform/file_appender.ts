/** The worker behind `Files.append`. */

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

// One after the other: a file can't be opened twice for writing.
self.onmessage = ({ data, ports: [port] }: MessageEvent<Request>) => {
  last = last
    .then(() => append(data))
    .then(
      () => port?.postMessage({ result: null }),
      (error) => port?.postMessage({ error: String(error) }),
    );
};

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
