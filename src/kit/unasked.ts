/**
 * What the app does by itself, such as the reload of a list every 30 seconds: nobody waits for it, so nobody is told when
 * it fails, and a dialog that it opens keeps away no page that the user has asked for. `run` holds up to the first wait of
 * `work`; what goes on after a wait takes it along with `keep`.
 */
class UnaskedWork {
  isRunning = false;

  run<T>(work: () => T): T {
    return this.runAs(true, work);
  }

  /** The same function, for later: asked or unasked as it would be now. */
  keep<Args extends unknown[], T>(work: (...args: Args) => T): (...args: Args) => T {
    const { isRunning } = this;
    return (...args) => this.runAs(isRunning, () => work(...args));
  }

  private runAs<T>(isUnasked: boolean, work: () => T): T {
    const before = this.isRunning;
    this.isRunning = isUnasked;
    try {
      return work();
    } finally {
      this.isRunning = before;
    }
  }
}

export const Unasked = new UnaskedWork();
