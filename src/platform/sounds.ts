import { type Disposable, disposable } from "../kit/disposable.ts";

let context: AudioContext | undefined;

/**
 * Plays a short sound over whatever else is heard, which goes on. All of them share one context: a browser has few. Throws
 * when the file is none that it can play.
 */
export async function playSound(file: Blob): Promise<Disposable> {
  context ??= new AudioContext();
  // Before the user has touched the page, it stays silent.
  if (context.state === "suspended") void context.resume();
  const source = context.createBufferSource();
  source.buffer = await context.decodeAudioData(await file.arrayBuffer());
  source.connect(context.destination);
  source.start();
  return disposable(() => source.stop());
}
