import { useContext, useLayoutEffect, useReducer } from "react";
import { NextTry } from "../../core/net/next_try.ts";
import { type Disposable, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { pause } from "../../kit/pause.ts";
import { PartContext } from "../../kit/sight.tsx";

const patienceMs = 15_000;
/** Chromium never tells that a picture has come which it may not keep. */
const unheardMs = 3_000;
const fewAtATime = 3;
/** A picture that hasn't come after so many is gone, most likely, and needs none when a list comes back. */
const manyChances = 4;
/** After an outage of minutes those that got lost have failed as often as those that are gone. */
const manyFailures = 3;

/** A picture that didn't come. */
interface Missing {
  readonly address: string;
  /** Infinity while it is asked for again. */
  failedAt: number;
  /** How often it was asked for again because it was likely to come. */
  chances: number;
  /** Counted up to `manyFailures`: from then on each has its turn. */
  failures: number;
}

/**
 * The pictures of one host that didn't come. An <img> doesn't tell those that are gone from those that got lost, so each is
 * asked for again after a moment, and from then on only a few at a time, after pauses that grow. When one of these comes,
 * the host had been away, and all others are asked for again, too. What stands in their place stays until they are there.
 */
class LostPictures {
  private readonly missing = new Map<string, Missing>();
  /** Who shows something else meanwhile, and in place of which picture. */
  private readonly waiting = new Map<() => void, string>();
  private readonly nextTry = new NextTry();
  private isLookNear = false;
  private readonly comebacks = new MutableDisposable();

  has(address: string): boolean {
    return this.missing.has(address);
  }

  add(address: string): void {
    if (!this.has(address))
      this.missing.set(address, { address, failedAt: Date.now(), chances: 0, failures: 0 });
  }

  /** An <img> has it. It may come from the browser's memory, so this gives the others only one more chance. */
  welcome(address: string): void {
    this.release(address);
    this.askAgain(({ chances }) => chances === 1);
  }

  /** Whoever shows something else in its place shows the picture again, and so asks for it. */
  release(address: string): void {
    this.missing.delete(address);
    for (const [tryAgain, wanted] of [...this.waiting]) if (wanted === address) tryAgain();
  }

  /** For a view that shows something else until the picture is released. */
  wait(address: string, tryAgain: () => void, pageOpenedAt = 0): Disposable {
    this.waiting.set(tryAgain, address);
    const picture = this.missing.get(address);
    if (!picture) tryAgain();
    else if (picture.failedAt < pageOpenedAt)
      void this.ask(picture); // who opens a page doesn't wait for the next look
    else if (picture.chances === 0) this.lookSoon();
    return disposable(() => {
      this.waiting.delete(tryAgain);
      if (this.waiting.size === 0) this.forgetAll(); // whoever comes to them later needn't wait
    });
  }

  private forgetAll(): void {
    this.missing.clear();
    this.nextTry.clear();
    this.isLookNear = false;
    this.comebacks.clear();
  }

  private lookSoon(): void {
    if (this.isLookNear) return;
    this.isLookNear = true;
    this.nextTry.clear(); // its pause may have grown long
    this.nextTry.begin(() => this.look());
    this.nextTry.wait();
    // What kept lists away may have kept pictures away, too.
    this.comebacks.hold(NextTry.comebacks.on(() => this.askAnew(manyChances)));
  }

  private look(): void {
    this.isLookNear = false;
    this.nextTry.begin(() => this.look());
    this.nextTry.wait();
    this.askAgain(({ chances }) => chances === 0);
    const mostLikely = this.wanted.sort(
      (one, other) => one.failures - other.failures || one.failedAt - other.failedAt,
    );
    for (const picture of mostLikely.slice(0, fewAtATime))
      void this.ask(picture, false).then((isThere) => isThere && this.askAnew(Infinity));
  }

  /** The host had been away. Who comes later to a picture for which nobody waits asks for it as for any other. */
  private askAnew(maxChances: number): void {
    const waiting = new Set(this.waiting.values());
    for (const address of this.missing.keys()) if (!waiting.has(address)) this.missing.delete(address);
    this.askAgain(({ chances }) => chances < maxChances);
  }

  private askAgain(isLikely: (picture: Missing) => boolean): void {
    for (const picture of this.wanted.filter(isLikely)) {
      picture.chances++;
      void this.ask(picture);
    }
  }

  /** Those for which somebody waits, and that aren't on their way. */
  private get wanted(): Missing[] {
    const known = [...new Set(this.waiting.values())].flatMap((address) => this.missing.get(address) ?? []);
    return known.filter(({ failedAt }) => failedAt < Infinity);
  }

  /** One that is likely to come may cost two more requests. */
  private async ask(picture: Missing, isLikely = true): Promise<boolean> {
    picture.failedAt = Infinity;
    const isThere = await comes(picture.address, isLikely);
    picture.failedAt = Date.now();
    picture.failures = Math.min(picture.failures + 1, manyFailures);
    if (isThere && this.missing.get(picture.address) === picture) this.release(picture.address);
    return isThere;
  }
}

const hosts = new Map<string, LostPictures>();

/** Those of the host at which this address lies. */
export function lostPicturesBeside(address: string): LostPictures {
  const host = /^\w+:[/]*[^/,]*/.exec(address)?.[0] ?? "";
  const known = hosts.get(host) ?? new LostPictures();
  hosts.set(host, known);
  return known;
}

async function comes(address: string, isLikely: boolean): Promise<boolean> {
  const limit = new AbortController();
  const { signal } = limit;
  setTimeout(() => limit.abort(), patienceMs);
  const isThere = await loads(address, signal);
  if (isThere || !isLikely || signal.aborted) return isThere;
  return fetchAnew(address, signal).then(
    () => loads(address, signal),
    () => false,
  );
}

/**
 * Hosts of pictures let nobody read what they answer, so that only a picture itself can tell. A new one each time: Safari
 * gives one that has failed the same again.
 */
function loads(address: string, signal: AbortSignal): Promise<boolean> {
  const picture = new Image();
  return new Promise((resolve) => {
    picture.onload = () => resolve(true);
    picture.onerror = () => resolve(false);
    picture.src = address;
    signal.addEventListener("abort", () => {
      picture.src = ""; // an error, too
    });
  });
}

/** The browser may have kept a page that something else has answered in a picture's place. */
async function fetchAnew(address: string, signal: AbortSignal): Promise<void> {
  const url = new URL(address, location.href);
  url.hash = ""; // Safari doesn't name it
  // Nobody may read it, so only this tells when all of it has come. Before that, Safari would show what it had kept.
  const hasCome = new Promise<void>((resolve) => {
    const arrivals = new PerformanceObserver((entries) => {
      if (entries.getEntriesByName(url.href).length > 0) resolve();
    });
    arrivals.observe({ type: "resource" });
    signal.onabort = () => arrivals.disconnect();
  });
  await fetch(url.href, { cache: "reload", mode: "no-cors", priority: "low", signal });
  await Promise.race([hasCome, pause(unheardMs)]);
  signal.throwIfAborted();
}

/** For an <img>: while its picture `isMissing` it isn't asked for, and something else takes its place. */
export function useLostPicture(address: string) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const pictures = lostPicturesBeside(address);
  const isMissing = pictures.has(address);
  const pageOpenedAt = useContext(PartContext)?.openedAt;
  // At once: an <img> that asks again may fail before other effects are over.
  useLayoutEffect(() => {
    if (!isMissing) return;
    const waiting = pictures.wait(address, redraw, pageOpenedAt);
    return () => waiting.dispose();
  }, [pictures, address, isMissing, pageOpenedAt]);
  return {
    isMissing,
    onLoad: () => isMissing || pictures.welcome(address), // what takes its place loads, too
    onError: () => {
      pictures.add(address);
      redraw();
    },
    tryAgain: () => pictures.release(address),
  };
}
