/*
 * Wraps the schedules of both sports in the same loading and refreshing views. The controller
 * supplies the loaded data as well as the scroll controller, so the area it scrolls is the one
 * that holds the list built by `children`.
 */
import type { ReactNode } from "react";
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { LoadedView } from "../../../ui/page_states/loaded_view.tsx";
import type { ScheduleController } from "./schedule_controller.ts";
import styles from "./schedule_frame.module.css";

interface ScheduleFrameProps<Round> {
  schedule: ScheduleController<Round>;
  /** A `ScheduleList`. */
  children: (rounds: readonly Round[]) => ReactNode;
}

/** Shows a schedule once it is there, and keeps it current. */
export const ScheduleFrame = <Round,>({ schedule, children }: ScheduleFrameProps<Round>) => (
  <CurrentPart of={[schedule.loaded]}>
    <div className={styles.frame}>
      <LoadedView of={schedule.loaded} scroll={schedule.scroll}>
        {children}
      </LoadedView>
    </div>
  </CurrentPart>
);
