import { AppLogger } from "../../core/log/app_logger.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showUnlessTold } from "../../kit/toast.ts";

interface PullRefreshActions {
  /**
   * Loads the list anew. The indicator ends when this has ended, however it ends; false, also among several answers, says
   * that the backend could not be asked.
   */
  onRefresh: () => unknown;
  /** Loads the next rows. Lists without it end with their last row. */
  onLoadMore?: () => unknown;
}

/** What the end of a list shows: nothing more will come, or the next rows could not be loaded. */
type FooterState = "idle" | "loading" | "failed" | "noMore";

/** The refresh header and the load-more footer of a list. It belongs to the controller of the list's page. */
export class PullRefreshController {
  readonly changes = new Emitter();
  isRefreshing = false;
  footer: FooterState = "idle";
  /** When the newest rows came. */
  updatedAt = new Date();
  private pagesAsked = 0;

  constructor(private readonly actions: PullRefreshActions) {}

  get loadsMore(): boolean {
    return this.actions.onLoadMore !== undefined;
  }

  get hasLoadedMore(): boolean {
    return this.pagesAsked > 0;
  }

  /** What a pull does; the page may also start it itself. */
  async refresh(): Promise<void> {
    if (this.isRefreshing) return;
    this.isRefreshing = true;
    if (this.footer !== "loading") this.footer = "idle";
    this.changes.emit();
    if (!(await this.run(this.actions.onRefresh))) showUnlessTold("刷新失败");
    this.isRefreshing = false;
    this.changes.emit();
  }

  /** What reaching the end of the list does. */
  async loadMore(): Promise<void> {
    const { onLoadMore } = this.actions;
    const mayLoad = ["idle", "failed"].includes(this.footer) && !this.isRefreshing;
    if (!onLoadMore || !mayLoad) return;
    const page = ++this.pagesAsked;
    this.setFooter("loading");
    const succeeded = await this.run(onLoadMore);
    // The load may have said by itself how it ended, and the next one may have begun.
    if (this.footer === "loading" && page === this.pagesAsked) this.setFooter(succeeded ? "idle" : "failed");
  }

  /** For the loads of the page: "noMore" after the last rows, "failed" when rows didn't come, "idle" to start over. */
  setFooter(footer: FooterState): void {
    if (this.footer === footer) return;
    this.footer = footer;
    this.changes.emit();
  }

  private async run(action: () => unknown): Promise<boolean> {
    try {
      return !hasFailed(await action());
    } catch (error) {
      AppLogger.error("PullRefresh", "The list could not be loaded", undefined, error);
      return false;
    }
  }
}

const hasFailed = (answer: unknown): boolean =>
  answer === false || (Array.isArray(answer) && answer.some(hasFailed));
