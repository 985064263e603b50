/**
 * The phone's back button. The browser's history holds one entry for each open page and dialog, so that its back
 * button, and the phone's, take them away one by one. Below them lies one more, which catches the press on the first
 * page.
 */
export interface BackButtonHost {
  /** How many pages and dialogs are open now. */
  depth(): number;
  /** The user went back: close the top one, or keep it. */
  back(): void;
}

/** A browser forgets all but the newest fifty entries, and says nothing when it can't go back as far as it was told. */
const longestTravelMs = 500;

class BackButtonModule {
  private host: BackButtonHost | null = null;
  /** The number of the entry at which the browser's history stands. */
  private entry = 0;
  /** The number of the entry below that of the first page. */
  private floor = 0;
  /** How far the browser was told to go back and hasn't yet: it does so later. Until then changes wait. */
  private owed = 0;
  private givingUp: ReturnType<typeof setTimeout> | undefined;
  private isWaiting = false;
  private isWayOutOpen = false;

  follow(host: BackButtonHost): void {
    this.host = host;
    // After a reload the history still holds the entries of the pages that were open.
    this.standAt(entryOf(history.state) ?? 0);
    addEventListener("popstate", ({ state }) => {
      const entry = entryOf(state);
      if (entry === undefined) this.takeIn();
      else this.arrived(entry);
    });
    this.sync();
  }

  /** To be called after every change of what is open. */
  sync(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    queueMicrotask(() => {
      this.isWaiting = false;
      if (this.host && this.owed === 0) this.adapt(this.host.depth() - (this.isWayOutOpen ? 1 : 0));
    });
  }

  /** What a press does: a web page that is open in the app goes back within itself for as long as it can. */
  press(): void {
    history.back();
  }

  /** While the way out is open, going back on the first page leaves the app. */
  openWayOut(isOpen: boolean): void {
    this.isWayOutOpen = isOpen;
    this.sync();
  }

  /** Leaves the app. A browser lets it happen only when there was something before it, or a page that opened it. */
  leaveApp(): void {
    window.close();
    history.go(-this.entry - 1);
  }

  private adapt(depth: number): void {
    while (this.entry < this.floor + depth) history.pushState({ entry: ++this.entry }, "");
    const from = this.entry;
    this.owed = from - this.floor - depth;
    if (this.owed === 0) return;
    history.go(-this.owed);
    this.givingUp = setTimeout(() => {
      if (this.entry === from) this.floor += this.owed;
      this.endTravel();
    }, longestTravelMs);
  }

  /** Somebody changed the address by hand: the new entry is the next, and becomes that of the page that opens for it. */
  private takeIn(): void {
    this.standAt(this.entry + 1);
    setTimeout(() => this.sync());
  }

  private arrived(entry: number): void {
    const gone = this.entry - entry;
    this.standAt(entry);
    const wasTold = this.owed > 0 && gone >= this.owed;
    const presses = wasTold ? gone - this.owed : gone;
    if (wasTold) this.endTravel();
    this.goBack(presses);
    this.sync();
  }

  /** The list of a browser's back button goes back several pages at once. A page that stays ends that. */
  private goBack(presses: number): void {
    for (let press = 0; press < presses; press++) {
      const before = this.host!.depth();
      this.host!.back();
      if (this.host!.depth() >= before) return;
    }
  }

  private endTravel(): void {
    clearTimeout(this.givingUp);
    this.owed = 0;
    this.sync();
  }

  private standAt(entry: number): void {
    this.entry = entry;
    if (entryOf(history.state) !== entry) history.replaceState({ entry }, "");
  }
}

const entryOf = (state: unknown): number | undefined => (state as { entry?: number } | null)?.entry;

export const BackButton = new BackButtonModule();
