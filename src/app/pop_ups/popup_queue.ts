import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Container } from "../../kit/container.ts";
import { UpdateManager } from "../../update/update_manager.ts";
import { nextGroup, orderedPopUps, type PopUp } from "./pop_ups.ts";
import { isDue, rememberShown } from "./popup_history.ts";
import { showPopUp } from "./show_popup.tsx";

/** Shows what the editors order, one after the other, and only over the main page: nothing that the user does is disturbed. */
class Queue {
  private updateCheck: Promise<void> | undefined;
  /** For which pages pop-ups have been closed, and with which priority they had been asked for. */
  private readonly closed = new Map<string, number | undefined>();

  async showForPage(page: string, basePriority?: number): Promise<void> {
    if (!this.mayShow()) return;
    await this.checkForUpdate();
    if (this.closed.has(page) && this.closed.get(page) !== basePriority) return;
    PopupScheduler.due.emit(page);
    const seen = new Set<PopUp["id"]>();
    const findNext = () => {
      const waiting = orderedPopUps().filter((popUp) => !seen.has(popUp.id) && isDue(popUp));
      return nextGroup(waiting, page, basePriority);
    };
    // Meanwhile the user may have opened something, or somebody else a pop-up.
    for (let group = findNext(); group.length > 0 && this.mayShow(); group = findNext()) {
      for (const { id } of group) seen.add(id);
      this.closed.set(page, basePriority);
      await this.show(group);
    }
  }

  /** Once after each start. */
  checkForUpdate(): Promise<void> {
    this.updateCheck ??= Container.find(UpdateManager).checkForUpdate({ checkOnly: true });
    return this.updateCheck;
  }

  private mayShow(): boolean {
    return AppRouter.isMainPageFree && !PopupScheduler.isBusy;
  }

  /** Done when the user is back from where the pop-up has led him. */
  private async show(group: readonly PopUp[]): Promise<void> {
    let jump = "";
    PopupScheduler.isShowing = true;
    try {
      const result = await showPopUp(group);
      if (result.isShown) await rememberShown(group, result.snooze);
      jump = result.jump;
    } catch (error) {
      AppLogger.warning("PopUps", "A pop-up could not be shown", { id: group[0]?.id }, error);
    } finally {
      PopupScheduler.isShowing = false;
    }
    if (jump === "") return;
    PageTrailService.recordPage(PageType.alert);
    await AppRouter.pushJson(jump);
  }
}

export const PopupQueue = new Queue();
