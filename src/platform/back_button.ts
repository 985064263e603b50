/**
 * The phone's back button. The browser's history holds one entry for each open page and dialog, so that its back
 * button, and the phone's, take them away one by one.
 */
export interface BackButtonHost {
  /** How many pages and dialogs are open now. */
  depth(): number;
  /** The user went back: close the top one, or keep it. */
  back(): void;
}

const depthOf = (state: unknown): number => (state as { depth?: number } | null)?.depth ?? 0;

class BackButtonModule {
  private host: BackButtonHost | null = null;
  private reached = 0;
  /** A browser moves in its history later than it is told to; until it has, changes wait. */
  private isTravelling = false;
  private isWaiting = false;

  follow(host: BackButtonHost): void {
    this.host = host;
    // After a reload the history still holds the entries of the pages that were open.
    this.reached = depthOf(history.state);
    if (this.reached === 0) history.replaceState({ depth: 0 }, "");
    addEventListener("popstate", (event) => this.arrived(depthOf(event.state)));
    this.sync();
  }

  /** To be called after every change of what is open. */
  sync(): void {
    if (this.isWaiting) return;
    this.isWaiting = true;
    queueMicrotask(() => {
      this.isWaiting = false;
      this.travel();
    });
  }

  /** Leaves the app, as the back button does on the first page. */
  leaveApp(): void {
    this.isTravelling = true;
    history.go(-this.reached - 1);
    window.close();
    // A window that was opened with the app has nowhere to go back to.
    setTimeout(() => {
      this.isTravelling = false;
      this.sync();
    }, 500);
  }

  private travel(): void {
    if (!this.host || this.isTravelling) return;
    const wanted = this.host.depth();
    while (this.reached < wanted) history.pushState({ depth: ++this.reached }, "");
    if (this.reached > wanted) {
      this.isTravelling = true;
      history.go(wanted - this.reached);
    }
  }

  private arrived(depth: number): void {
    const wasToldTo = this.isTravelling;
    const wentBack = depth < this.reached;
    this.isTravelling = false;
    this.reached = depth;
    if (!wasToldTo && wentBack) this.host?.back();
    this.sync();
  }
}

export const BackButton = new BackButtonModule();
