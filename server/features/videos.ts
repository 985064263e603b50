import { readFileSync } from "node:fs";
import { basename, join } from "node:path";
import type { Content } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { recordings } from "../world/publications.ts";

/** Recorded clips (H.264, AAC) of half a minute; the time in the picture tells where one is. */
export function videoFiles(backend: Backend): void {
  let areGone = false;
  for (const path of Object.values(recordings).flatMap((shapes) => Object.values(shapes)))
    backend.serve(path, (): Content => {
      if (areGone) return { status: 404, type: "text/plain", body: "" };
      return {
        type: "video/mp4",
        body: readFileSync(join(import.meta.dirname, "../videos", basename(path))),
      };
    });
  backend.control(
    "POST /demo/videos",
    '{"areGone": true}: recorded videos can no longer be had, until {"areGone": false}',
    (order) => {
      areGone = order.areGone;
    },
  );
}
