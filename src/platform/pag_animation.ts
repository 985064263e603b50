import playerUrl from "libpag/lib/libpag.min.js?url";
import wasmUrl from "libpag/lib/libpag.wasm?url";
import type { Disposable } from "../kit/disposable.ts";
import { untilLoaded } from "../kit/late_files.ts";

export interface PagAnimation extends Disposable {
  setPlaying(isPlaying: boolean): void;
}

/**
 * Plays a PAG file in `place` again and again; one that can't be read shows nothing. The player, which loads with the first
 * one, works in a thread of its own: it puts code together, which the app's page may not.
 */
export function showPagAnimation(place: HTMLElement, address: string): PagAnimation {
  const canvas = document.createElement("canvas");
  canvas.style.cssText = "width: 100%; height: 100%";
  let worker: Worker | undefined;
  let isPlaying = false;
  let isOver = false;
  let follow = () => {};

  const start = async () => {
    const data = await untilLoaded(async () => {
      if (isOver) return new ArrayBuffer();
      const reply = await fetch(address);
      if (!reply.ok) throw new Error(`HTTP ${reply.status}`);
      return reply.arrayBuffer();
    });
    // Anything else would make the player fail in its own thread, where nobody hears of it.
    if (new TextDecoder().decode(data.slice(0, 3)) !== "PAG") return;
    if (!isOver) place.append(canvas);
    const player = await import("libpag/lib/libpag.worker.esm.js");
    if (isOver) return;
    worker = await player.createPAGWorker({
      locateFile: (file) => (file === "libpag.wasm" ? new URL(wasmUrl, location.href).href : playerUrl),
    });
    if (isOver) return worker.terminate();
    const file = await player.WorkerPAGFile.load(worker, data);
    const view = await player.WorkerPAGView.init(file, canvas);
    await view.setRepeatCount(0); // without end
    follow = () => void (isPlaying ? view.play() : view.pause());
    follow();
  };
  start().catch(() => {}); // the place stays empty
  return {
    setPlaying(next) {
      if (next === isPlaying) return;
      isPlaying = next;
      follow();
    },
    dispose() {
      isOver = true;
      worker?.terminate();
      canvas.remove();
    },
  };
}
