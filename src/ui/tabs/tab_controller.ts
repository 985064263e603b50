import { Emitter } from "../../kit/emitter.ts";

/**
 * Which of several tabs is selected, shared by a tab bar and its pages. It belongs to the controller of the page, which
 * raises `length` when more pages are added at the end.
 */
export class TabController {
  private static count = 0;

  /** Links a tab to its page for screen readers. */
  readonly id = `tabs_${++TabController.count}`;
  /** After another tab was selected, by a tap or at the end of a swipe. */
  readonly changes = new Emitter<number>();
  /** After the selected tab was chosen once more: a swipe may be about to leave its page. */
  readonly returns = new Emitter();
  /** While the user swipes: where the pages stand, 0.5 being halfway between the first two. */
  readonly swipes = new Emitter<number>();

  constructor(
    public length: number,
    public index = 0,
  ) {}

  /** What makes a button the tab of the page at `index`. */
  tabAttributes(index: number) {
    return {
      role: "tab",
      id: `${this.id}_tab_${index}`,
      "aria-controls": index === this.index ? `${this.id}_page_${index}` : undefined, // the others may not be there yet
      "aria-selected": index === this.index,
    };
  }

  /** What makes an element the page of the tab at `index`. */
  pageAttributes(index: number) {
    return {
      role: "tabpanel",
      id: `${this.id}_page_${index}`,
      "aria-labelledby": `${this.id}_tab_${index}`,
    };
  }

  select(index: number): void {
    if (index === this.index) this.returns.emit();
    else if (index >= 0 && index < this.length) {
      this.index = index;
      this.changes.emit(index);
    }
  }
}
