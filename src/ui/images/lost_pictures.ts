import { useContext, useLayoutEffect, useReducer } from "react";
import { NextTry } from "../../core/net/next_try.ts";
import { type Disposable, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { PartContext } from "../../kit/sight.tsx";

const patienceMs = 15_000;
/** A picture that was asked for just now is left alone. */
const restMs = 1_000;
const fewAtATime = 3;

/** A picture that didn't come. */
interface Missing {
  readonly address: string;
  askedAt: number;
  /** How often it was asked for again. */
  tries: number;
}

/**
 * The pictures of one host that didn't come. An <img> doesn't tell those that are gone from those that got lost, so each is
 * asked for again after a moment, and from then on only a few at a time, after pauses that grow. When one of these comes,
 * the host had been away, and all others are asked for again, too.
 */
class LostPictures {
  private readonly missing = new Map<string, Missing>();
  /** Who shows something else meanwhile, and in place of which picture. */
  private readonly waiting = new Map<() => void, string>();
  private readonly nextTry = new NextTry();
  private readonly comebacks = new MutableDisposable();

  has(address: string): boolean {
    return this.missing.has(address);
  }

  add(address: string): void {
    if (this.has(address)) return;
    // What kept lists away may have kept pictures away, too.
    this.comebacks.hold(NextTry.comebacks.on(() => this.releaseAll()));
    const isLookNear = [...this.missing.values()].some(({ tries }) => tries === 0);
    this.missing.set(address, { address, askedAt: Date.now(), tries: 0 });
    if (isLookNear) return;
    this.nextTry.clear(); // its pause may have grown long
    this.nextTry.begin(() => this.look());
    this.nextTry.wait();
  }

  /** An <img> has it. It may come from the browser's memory, so this gives the others only one more chance. */
  welcome(address: string): void {
    this.release(address);
    for (const picture of this.rested) if (picture.tries === 1) void this.ask(picture);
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
    else if (picture.askedAt < pageOpenedAt) void this.ask(picture); // who opens a page doesn't wait for the next look
    return disposable(() => {
      this.waiting.delete(tryAgain);
      this.forget(address);
    });
  }

  /** Unless somebody waits for it. Who comes to it later asks for it as for any other. */
  private forget(address: string): void {
    if ([...this.waiting.values()].includes(address)) return;
    this.missing.delete(address);
    if (this.missing.size > 0) return;
    this.nextTry.clear();
    this.comebacks.clear();
  }

  private releaseAll(): void {
    for (const { address } of this.rested) this.release(address);
  }

  private get rested(): Missing[] {
    return [...this.missing.values()].filter(({ askedAt }) => Date.now() - askedAt >= restMs);
  }

  private look(): void {
    this.nextTry.begin(() => this.look());
    this.nextTry.wait();
    for (const address of this.missing.keys()) this.forget(address); // its view may have left before it could wait
    // The latest first: those that are gone have mostly been missing for long.
    const leastTried = [...this.missing.values()].reverse().sort((one, other) => one.tries - other.tries);
    const untried = leastTried.filter(({ tries }) => tries === 0);
    for (const picture of untried.length > 0 ? untried : leastTried.slice(0, fewAtATime))
      void this.ask(picture);
  }

  private async ask(picture: Missing): Promise<void> {
    picture.askedAt = Date.now();
    picture.tries++;
    const isThere = await comes(picture.address);
    if (!isThere || this.missing.get(picture.address) !== picture) return;
    this.release(picture.address);
    if (picture.tries > 1) this.releaseAll();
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

/** Hosts of pictures let nobody read what they answer, so that only a picture itself can tell. */
function comes(address: string): Promise<boolean> {
  const picture = new Image();
  return new Promise((resolve) => {
    picture.onload = () => resolve(true);
    picture.onerror = () => resolve(false);
    picture.src = address;
    setTimeout(() => {
      picture.src = ""; // an error, too
    }, patienceMs);
  });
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
