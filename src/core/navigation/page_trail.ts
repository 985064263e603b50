import { PageType } from "./page_type.ts";

export interface PageTrailEntry {
  position: PageType;
  /** The text of the id that the page was recorded with; empty when there was none. */
  ipc: string;
  name?: string;
}

const ipcOf = (id: unknown): string => String(id ?? "");

/** The way that led the user to where he is, oldest page first. Orders tell the server where they came from by it. */
class PageTrail {
  private trail: PageTrailEntry[] = [{ position: PageType.home, ipc: "" }];

  get entries(): readonly PageTrailEntry[] {
    return this.trail;
  }

  recordPage(position: PageType, id?: unknown, name?: string): void {
    const ipc = ipcOf(id);
    const newest = this.trail.at(-1);
    if (newest?.position !== position || newest.ipc !== ipc) this.trail.push({ position, ipc, name });
  }

  /** Takes off the newest entry of this page and what came after it. */
  leave(position: PageType, id?: unknown): void {
    const isLeft = (entry: PageTrailEntry | undefined) =>
      entry?.position === position && entry.ipc === ipcOf(id);
    while (this.endsWith(PageType.alert, PageType.push, PageType.message)) this.trail.pop();
    const newest = this.trail.findLastIndex(
      (entry) => position === PageType.alert || entry.position !== PageType.alert,
    );
    if (isLeft(this.trail[newest])) this.trail.splice(newest);
    if (this.endsWith(PageType.alert, PageType.push)) this.trail.pop();
  }

  clear(): void {
    this.trail = [];
  }

  /** Whether something other than the first entry, of one of these kinds, is the newest. */
  private endsWith(...positions: PageType[]): boolean {
    return this.trail.length > 1 && positions.includes(this.trail.at(-1)!.position);
  }
}

export const PageTrailService = new PageTrail();
