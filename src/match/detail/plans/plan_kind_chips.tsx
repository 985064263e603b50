/*
 * Draws a chip for each kind of plan over a tab controller that the caller passes in: a tap
 * selects an index there, and the controller's change event brings it back.
 */
import { useEmitter } from "../../../kit/use_emitter.ts";
import type { TabController } from "../../../ui/tabs/tab_controller.ts";
import type { PlanListTab } from "./match_plan_controller.ts";
import styles from "./plan_kind_chips.module.css";

interface PlanKindChipsProps {
  controller: TabController;
  /**
   * In the order of the controller's tabs, since a place in this list is the index selected.
   * Titles serve as keys, so no two may be alike.
   */
  kinds: readonly PlanListTab[];
}

export function PlanKindChips({ controller, kinds }: PlanKindChipsProps) {
  useEmitter(controller.changes, () => controller.index);
  return (
    <div className={styles.bar} role="tablist">
      {kinds.map(({ title }, index) => (
        <button
          key={title}
          type="button"
          {...controller.tabAttributes(index)}
          className={styles.chip}
          onClick={() => controller.select(index)}
        >
          {title}
        </button>
      ))}
    </div>
  );
}
