import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Container } from "../../kit/container.ts";
import { UpdateManager } from "../../update/update_manager.ts";
import { MainTabController } from "../shell/main_tab_controller.ts";
import { nextGroup, orderedPopUps, type PopUp } from "./pop_ups.ts";
import { isDue, rememberShown } from "./popup_history.ts";
import { showPopUp } from "./show_popup.tsx";

const shownTab = () => Container.findOrNull(MainTabController)?.path;

/** Shows what the editors order, one after the other, and only over the main page: nothing that the user does is disturbed. */
class Queue {
  private updateCheck: Promise<boolean> | undefined;
  /** For which pages pop-ups have been closed, and with which priority they had been asked for. */
  private readonly closed = new Map<string, number | undefined>();

  /** What was asked for while another one was open; only the last counts. */
  private missed: (() => Promise<void>) | undefined;

  constructor() {
    PopupScheduler.freed.on(() => void this.showMissed());
  }

  async showForPage(page: string, basePriority?: number): Promise<void> {
    const tab = shownTab();
    // Meanwhile the user may have opened something or changed the tab. Where somebody else shows a pop-up, this comes later.
    const takeTurn = () => {
      if (shownTab() !== tab) return false;
      if (!PopupScheduler.isBusy) return AppRouter.isMainPageFree;
      this.missed = async () => {
        if (shownTab() === tab) await this.showForPage(page, basePriority);
      };
      return false;
    };
    if (!takeTurn()) return;
    await this.checkForUpdate();
    if (this.closed.has(page) && this.closed.get(page) !== basePriority) return;
    PopupScheduler.due.emit(page);
    const seen = new Set<PopUp["id"]>();
    const findNext = () => {
      const waiting = orderedPopUps().filter((popUp) => !seen.has(popUp.id) && isDue(popUp));
      return nextGroup(waiting, page, basePriority);
    };
    for (let group = findNext(); group.length > 0 && takeTurn(); group = findNext()) {
      for (const { id } of group) seen.add(id);
      this.closed.set(page, basePriority);
      await this.show(group);
    }
    await this.showMissed();
  }

  private async showMissed(): Promise<void> {
    const { missed } = this;
    this.missed = undefined;
    await missed?.();
  }

  /** Once after each start. Tells whether the server has answered. */
  checkForUpdate(): Promise<boolean> {
    this.updateCheck ??= Container.find(UpdateManager).checkForUpdate({ checkOnly: true });
    return this.updateCheck;
  }

  /** Done when the user is back from where the pop-up has led him. */
  private async show(group: readonly PopUp[]): Promise<void> {
    let followed: PopUp | null = null;
    PopupScheduler.isShowing = true;
    try {
      const result = await showPopUp(group);
      if (result.isShown) await rememberShown(group, result.snooze);
      followed = result.followed;
    } catch (error) {
      AppLogger.warning("PopUps", "A pop-up could not be shown", { id: group[0]?.id }, error);
    } finally {
      PopupScheduler.isShowing = false;
    }
    if (!followed?.jump) return;
    PageTrailService.recordPage(PageType.alert);
    await AppRouter.pushJson(followed.jump, { requireLogin: followed.needsLogin });
    PageTrailService.leave(PageType.alert);
  }
}

export const PopupQueue = new Queue();
