import { useEffect, useReducer } from "react";
import { NextTry } from "../../core/net/next_try.ts";
import { type Disposable, disposable } from "../../kit/disposable.ts";

const patienceMs = 15_000;
/** A picture that was asked for so often again while its host answers is gone. */
const mostTries = 2;

/**
 * The pictures of one host that didn't come. An <img> doesn't tell those that are gone from those that got lost, so a
 * single request finds out whether the host answers, after pauses that grow, and then all of them are asked for again.
 */
class LostPictures {
  private readonly missing = new Set<string>();
  private readonly tries = new Map<string, number>();
  /** Who shows something else meanwhile, and in place of which picture. */
  private readonly waiting = new Map<() => void, string>();
  private readonly nextTry = new NextTry();
  private isAsking = false;

  has(address: string): boolean {
    return this.missing.has(address);
  }

  add(address: string): void {
    this.missing.add(address);
  }

  /** It has come after all, or the user asks for it. */
  forget(address: string): void {
    this.missing.delete(address);
    this.tries.delete(address);
  }

  /** Tells when the picture may be asked for again. */
  wait(address: string, tryAgain: () => void): Disposable {
    this.waiting.set(tryAgain, address);
    if (!this.has(address)) tryAgain();
    else if (!this.isAsking && this.lost.length > 0) {
      this.isAsking = true;
      this.nextTry.begin(() => this.ask());
      this.nextTry.wait();
    }
    return disposable(() => {
      this.waiting.delete(tryAgain);
      if (this.waiting.size === 0) this.release(); // whoever comes to them later needn't wait
    });
  }

  private get lost(): string[] {
    return [...this.missing].filter((address) => this.triesOf(address) < mostTries);
  }

  private triesOf(address: string): number {
    return this.tries.get(address) ?? 0;
  }

  private async ask(): Promise<void> {
    const [address] = this.lost;
    if (!address) return void this.release();
    this.nextTry.begin(() => this.ask());
    const isThere = await hasAnswer(address);
    if (!this.isAsking) return;
    if (!isThere) {
      this.tries.clear(); // what seemed to be gone may have got lost, too
      return this.nextTry.wait();
    }
    for (const lost of this.release()) this.tries.set(lost, this.triesOf(lost) + 1);
    for (const [tryAgain, wanted] of [...this.waiting]) if (!this.has(wanted)) tryAgain();
  }

  /** Gives those that may be asked for again. */
  private release(): readonly string[] {
    const { lost } = this;
    for (const address of lost) this.missing.delete(address);
    this.isAsking = false;
    this.nextTry.clear();
    return lost;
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

/** What it answers, a host may keep to itself. */
async function hasAnswer(address: string): Promise<boolean> {
  if (address.startsWith("data:")) return true;
  const request = { mode: "no-cors", signal: AbortSignal.timeout(patienceMs) } as const;
  return fetch(address, request).then(
    ({ status }) => status < 500,
    () => false,
  );
}

/** For an <img>: while its picture `isMissing` it isn't asked for, and something else takes its place. */
export function useLostPicture(address: string) {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const pictures = lostPicturesBeside(address);
  const isMissing = pictures.has(address);
  useEffect(() => {
    if (!isMissing) return;
    const waiting = pictures.wait(address, redraw);
    return () => waiting.dispose();
  }, [pictures, address, isMissing]);
  return {
    isMissing,
    onLoad: () => isMissing || pictures.forget(address), // what takes its place loads, too
    onError: () => {
      pictures.add(address);
      redraw();
    },
    tryAgain: () => {
      pictures.forget(address);
      redraw();
    },
  };
}
