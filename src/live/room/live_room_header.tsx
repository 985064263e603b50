import { useView } from "../../kit/use_controller.tsx";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import type { LivePageController } from "./live_page_controller.ts";
import styles from "./live_room_header.module.css";

/** Who hosts the room, and the ways out of it. */
export function LiveRoomHeaderView({ live }: { live: LivePageController }) {
  const { detail } = useView(live);
  return (
    <header className={styles.header}>
      <BackArrowButton />
      {detail.expertName}
    </header>
  );
}
