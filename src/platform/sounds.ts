import { type Disposable, disposable } from "../kit/disposable.ts";

/** A browser may begin a little late. */
const lateMs = 300;

let context: AudioContext | undefined;

/** All sounds share one context: a browser has few. */
function wakeContext(): AudioContext {
  context ??= new AudioContext();
  if (context.state !== "running") context.resume().catch(() => {}); // the next tap may
  return context;
}

/**
 * An iPhone lets sounds be heard only once a tap has woken them, and again after a call or another app: until the answer is
 * disposed, each tap does. Then they sleep, which spares the battery; what plays later wakes them without a tap.
 */
export function wakeSoundsByTaps(): Disposable {
  const ends = new AbortController();
  const wake = () => "AudioContext" in globalThis && wakeContext(); // one in lockdown has none
  for (const tap of ["touchend", "click"])
    document.addEventListener(tap, wake, { capture: true, passive: true, signal: ends.signal });
  return disposable(() => {
    ends.abort();
    context?.suspend().catch(() => {});
  });
}

/** Plays a short sound over whatever else is heard, which goes on. Throws when the file is none that it can play. */
export async function playSound(file: Blob): Promise<Disposable> {
  const player = wakeContext();
  const source = player.createBufferSource();
  const sound = await player.decodeAudioData(await file.arrayBuffer());
  source.buffer = sound;
  source.connect(player.destination);
  source.start();
  // What nobody could hear in its time doesn't come with the next tap.
  const end = setTimeout(() => source.stop(), sound.duration * 1_000 + lateMs);
  return disposable(() => {
    clearTimeout(end);
    source.stop();
  });
}
