import { randomUUID } from "node:crypto";
import type { Backend } from "../backend.ts";
import type { UploadedFile } from "../protocol/call.ts";
import { originOf } from "./config.ts";

/** Pictures and log bundles from the app; they stay until the backend ends. */
export function uploadEndpoints(backend: Backend) {
  backend.on("/resource/rse-img-do/uploads", (files: UploadedFile[], caller) =>
    files.map(({ name, type, body }) => {
      const path = `/uploads/${randomUUID()}${/\.\w+$/.exec(name)?.[0] ?? ""}`;
      backend.serve(path, () => ({ type: isHarmless(type) ? type : "application/octet-stream", body }));
      return { url: originOf(caller) + path };
    }),
  );
}

/** The files lie on the app's own address, where a page or a drawing could run scripts. */
const isHarmless = (type: string) => /^(image|video|audio)\/(?!svg)/.test(type);
