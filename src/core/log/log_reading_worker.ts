import { readLogRecords } from "./log_reader.ts";

/** Deciphers a full log file, which takes a second, beside the page. */

self.onmessage = async ({ data, ports }: MessageEvent<{ file: File; limit?: number }>) => {
  const answer = await readLogRecords(data.file, data.limit).then(
    (result) => ({ result }),
    (error) => ({ error: String(error) }),
  );
  ports[0]?.postMessage(answer);
};
