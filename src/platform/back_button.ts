import { pause } from "../kit/pause.ts";

/**
 * The phone's back button. The browser's history holds one entry for each open page and dialog, so that its back
 * button, and the phone's, take them away one by one. Below them lies one more, which catches the press on the first
 * page.
 *
 * One press, for example: a match lies above the main page. Two pages are open, and the browser stands at entry 2. The press
 * takes it to entry 1, which a "popstate" tells. `arrived` knows that it belongs at 2, so the user has pressed once, and
 * `goBack` has the host close the match. Now one page is open, and the browser stands right. Had the match stayed, to ask
 * something first, `sync` would have found two pages and entered 2 again.
 *
 * The button skips the entries of a page that adds one although nobody has touched it since the last press, and leaves
 * the app. So what opens by itself has no entry of its own until the next touch, and an entry that a press has left
 * while its page stays is entered again.
 */
interface BackButtonHost {
  /** How many pages and dialogs are open now. */
  depth(): number;
  /** The user went back: close the top one, or keep it. */
  back(): void;
  /** For the page of an address that was changed by hand: nothing when it can open at once. */
  whenReady?(): Promise<unknown> | undefined;
}

/** What the history remembers for us. */
interface Entry {
  entry: number;
  /** Whether the window had shown something before the app. */
  isGuest: boolean;
}

interface Journey {
  from: number;
  to: number;
}

const touches = ["pointerup", "click", "keydown"];

class BackButtonModule {
  private host: BackButtonHost | null = null;
  /** The number of the entry at which the browser's history stands. */
  private entry = 0;
  /** The newest entry that there is: going back leaves some above. */
  private newest = 0;
  /** The number of the entry below that of the first page. */
  private floor = 0;
  /** The browser moves later than it is told. Until then changes wait. */
  private journey: Journey | null = null;
  private isGuest = false;
  private isTouched = false;
  private isWaiting = false;
  private isWayOutOpen = false;

  follow(host: BackButtonHost): void {
    this.host = host;
    // After a reload the history still holds the entries of the pages that were open.
    const before = history.state as Entry | null;
    this.isGuest = before?.isGuest ?? history.length > 1;
    this.standAt(before?.entry ?? 0);
    addEventListener("popstate", ({ state }: { state: Entry | null }) => {
      if (state) this.arrived(state.entry);
      else void this.takeIn();
    });
    for (const touch of touches) addEventListener(touch, () => this.onTouch(), { capture: true });
    this.sync();
  }

  /** Whether `leaveApp` can do what it says. A window that was opened for the app alone is closed by its user. */
  get canLeaveApp(): boolean {
    return this.isGuest || window.opener !== null;
  }

  /** To be called after every change of what is open. */
  sync(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    queueMicrotask(() => {
      this.isWaiting = false;
      if (this.host && !this.journey)
        this.adapt(this.floor + this.host.depth() - (this.isWayOutOpen ? 1 : 0));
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

  leaveApp(): void {
    window.close();
    history.go(this.floor - this.entry - 1);
  }

  private onTouch(): void {
    if (navigator.userActivation?.isActive === false) return; // as after the escape key; older Safaris don't tell
    this.isTouched = true;
    this.sync();
  }

  private adapt(wanted: number): void {
    while (this.isTouched && this.entry < wanted) {
      history.pushState({ entry: ++this.entry, isGuest: this.isGuest } satisfies Entry, "");
      this.newest = this.entry;
    }
    const to = Math.min(wanted, this.newest);
    if (to !== this.entry) void this.travel({ from: this.entry, to });
  }

  private async travel(journey: Journey): Promise<void> {
    this.journey = journey;
    await goInHistory(journey.to - journey.from);
    if (this.journey !== journey) return;
    this.journey = null;
    if (this.entry === journey.from) this.giveUp(journey);
    this.sync();
  }

  /** The entry isn't there: a browser forgets all but the newest fifty, and those above when a frame adds one. */
  private giveUp({ from, to }: Journey): void {
    if (to < from) this.floor += from - to;
    else this.newest = from;
  }

  /** Somebody changed the address by hand: the new entry is the next, and becomes that of the page that opens for it. */
  private async takeIn(): Promise<void> {
    this.standAt(this.entry + 1);
    await this.host?.whenReady?.();
    setTimeout(() => this.sync());
  }

  /** Whatever lies between the entry where we wanted to be and this one was pressed by the user. */
  private arrived(entry: number): void {
    const { journey } = this;
    const hasEnded = journey !== null && entry <= journey.to;
    const wanted = hasEnded ? Math.min(journey.to, this.entry) : this.entry;
    if (hasEnded) this.journey = null;
    this.standAt(entry);
    this.goBack(wanted - entry);
    this.sync();
  }

  /** The list of a browser's back button goes back several pages at once. A page that stays ends that. */
  private goBack(presses: number): void {
    if (presses > 0) this.isTouched = false;
    for (let press = 0; press < presses; press++) {
      const before = this.host!.depth();
      this.host!.back();
      if (this.host!.depth() >= before) return;
    }
  }

  private standAt(entry: number): void {
    this.entry = entry;
    this.newest = Math.max(this.newest, entry);
    if (!history.state) history.replaceState({ entry, isGuest: this.isGuest } satisfies Entry, "");
  }
}

const longestTravelMs = 500;

/**
 * Done when the browser stands there, or can't go so far. Web pages in a frame add entries of their own between ours:
 * only `navigation` finds the way past them.
 */
async function goInHistory(distance: number): Promise<void> {
  if (!("navigation" in window)) {
    history.go(distance);
    return pause(longestTravelMs);
  }
  const { currentEntry } = navigation;
  const there = navigation.entries()[currentEntry!.index + distance];
  if (there) {
    const { committed, finished } = navigation.traverseTo(there.key);
    await Promise.allSettled([committed, finished]); // both fail when another way is taken meanwhile
  }
  await pause(); // the event comes first
}

export const BackButton = new BackButtonModule();
