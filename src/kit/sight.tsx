import { createContext, type ReactNode, useContext, useLayoutEffect, useState } from "react";
import { Emitter } from "./emitter.ts";

/**
 * What is covered or hidden as a whole, such as a page or a tab. What hides the part around it hides it, too.
 *
 * It spares a backend that is down: a phone on which ten pages were opened in vain asks it 6 times a minute for what its
 * user sees, not 35 times for all of them, and 3 things in place of 24 when the network is back.
 */
export class Part {
  /** Told whenever somebody may see what he hasn't seen before. */
  static readonly arrivals = new Emitter();

  readonly openedAt = Date.now();

  constructor(
    private readonly around: Part | null,
    private isShown: boolean,
  ) {}

  get isSeen(): boolean {
    return this.isShown && (this.around?.isSeen ?? true);
  }

  show(isShown: boolean): void {
    const hasArrived = isShown && !this.isShown;
    this.isShown = isShown;
    if (hasArrived) Part.arrivals.emit();
  }
}

export const PartContext = createContext<Part | null>(null);

/** Tells the controllers of the views inside whether somebody sees them. */
export function PartOfPage({ isShown, children }: { isShown: boolean; children: ReactNode }) {
  const around = useContext(PartContext);
  const [part] = useState(() => new Part(around, isShown));
  useLayoutEffect(() => part.show(isShown), [part, isShown]);
  return <PartContext value={part}>{children}</PartContext>;
}

/** The parts in which the views of a controller stand. */
export class Viewers {
  /** Those of the controller that is being made; null for what serves the whole app. */
  static ofThis: Viewers | null = null;

  /** One for each view; null for whoever holds the controller without showing it. */
  private readonly parts: (Part | null)[] = [];

  get count(): number {
    return this.parts.length;
  }

  get areLooking(): boolean {
    return this.parts.some((part) => part?.isSeen ?? true);
  }

  add(part: Part | null): void {
    this.parts.push(part);
    Part.arrivals.emit(); // the others may be hidden, or there were none
  }

  remove(part: Part | null): void {
    this.parts.splice(this.parts.indexOf(part), 1);
  }

  /** What `make` makes belongs to these viewers. */
  static makeFor<T>(viewers: Viewers | null, make: () => T): T {
    const before = Viewers.ofThis;
    Viewers.ofThis = viewers;
    try {
      return make();
    } finally {
      Viewers.ofThis = before;
    }
  }
}
