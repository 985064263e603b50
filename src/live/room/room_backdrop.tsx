/*
 * Fills the back of a live room with a picture that screen readers skip.
 */
import { OptionalImage } from "../../ui/images/optional_image.tsx";
import type { LivePageController } from "./live_page_controller.ts";
import styles from "./room_backdrop.module.css";

/** The host, so blurred that only the colours are left. */
export function RoomBackdrop({ live }: { live: LivePageController }) {
  const { expertLogo, image } = live.detail;
  // `||` passes over empty texts too, and the choice can change once the expert is loaded.
  const picture = expertLogo || live.expert.data?.userLogo || image;
  return (
    <div className={styles.backdrop} aria-hidden="true">
      <OptionalImage key={picture} src={picture} />
    </div>
  );
}
