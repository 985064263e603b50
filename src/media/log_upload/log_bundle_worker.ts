import { type LogBundle, writeLogBundle } from "./log_bundle.ts";

self.onmessage = async ({ data, ports }: MessageEvent<LogBundle>) => {
  const answer = await writeLogBundle(data).then(
    (result) => ({ result }),
    (error) => ({ error: String(error) }),
  );
  ports[0]?.postMessage(answer);
};
