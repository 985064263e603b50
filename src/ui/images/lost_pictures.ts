import { useEffect, useReducer } from "react";
import { NextTry } from "../../core/net/next_try.ts";
import { type Disposable, disposable } from "../../kit/disposable.ts";

const patienceMs = 15_000;

/**
 * The pictures of one host that didn't come. An <img> doesn't tell those that are gone from those that got lost, so after
 * pauses that grow only one is asked for. When it comes, the host is back, and all of them are asked for again.
 */
class LostPictures {
  /** How often each was that one. */
  private readonly missing = new Map<string, number>();
  /** Who shows something else meanwhile, and in place of which picture. */
  private readonly waiting = new Map<() => void, string>();
  private readonly nextTry = new NextTry();
  private isAsking = false;

  has(address: string): boolean {
    return this.missing.has(address);
  }

  add(address: string): void {
    this.missing.set(address, this.triesOf(address));
  }

  /** It has come after all, or the user asks for it. */
  forget(address: string): void {
    this.missing.delete(address);
  }

  /** Tells when the picture may be asked for again. */
  wait(address: string, tryAgain: () => void): Disposable {
    this.waiting.set(tryAgain, address);
    if (!this.has(address)) tryAgain();
    else if (!this.isAsking) {
      this.isAsking = true;
      this.nextTry.begin(() => this.ask());
      this.nextTry.wait();
    }
    return disposable(() => {
      this.waiting.delete(tryAgain);
      if (this.waiting.size === 0) this.release(); // whoever comes to them later needn't wait
    });
  }

  private triesOf(address: string): number {
    return this.missing.get(address) ?? 0;
  }

  private async ask(): Promise<void> {
    const [address] = [...this.waiting.values()].sort(
      (one, other) => this.triesOf(one) - this.triesOf(other),
    );
    this.missing.set(address!, this.triesOf(address!) + 1);
    this.nextTry.begin(() => this.ask());
    const isThere = await comes(address!);
    if (!this.isAsking) return;
    if (!isThere) return this.nextTry.wait();
    this.release();
    for (const tryAgain of [...this.waiting.keys()]) tryAgain();
  }

  private release(): void {
    this.missing.clear();
    this.isAsking = false;
    this.nextTry.clear();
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
