import { type Disposable, disposable } from "./disposable.ts";

/** A function that a lower floor calls and an upper one gives. */
interface HandIn<Args extends unknown[], Answer> {
  (...args: Args): Answer;
  readonly isFilled: () => boolean;
  /** For start-up, or for a feature while it is there. */
  readonly fill: (given: (...args: Args) => Answer) => Disposable;
}

/** `otherwise` answers as long as nobody has given the function; the log tells when that happens. */
export function handIn<Args extends unknown[], Answer>(
  name: string,
  otherwise: (...args: Args) => Answer,
): HandIn<Args, Answer> {
  let filled: ((...args: Args) => Answer) | null = null;
  const call = (...args: Args) => {
    if (filled) return filled(...args);
    console.error(`Nobody has handed in ${name}`);
    return otherwise(...args);
  };
  return Object.assign(call, {
    isFilled: () => filled !== null,
    fill(given: (...args: Args) => Answer) {
      filled = given;
      return disposable(() => {
        if (filled === given) filled = null;
      });
    },
  });
}
