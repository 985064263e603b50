import { LaunchDetailButton, LaunchSkipCountdown } from "./launch_advert_controls.tsx";
import type { LaunchAdvert } from "./launch_choice.ts";
import styles from "./launch_page.module.css";

/** An advert over the whole screen, for a few seconds. It answers where the user wants to go. */
export function LaunchPage({ advert, picture }: { advert: LaunchAdvert; picture: string }) {
  return (
    <div className={styles.page}>
      <img className={styles.picture} src={picture} alt="" />
      {advert.isShowButton && (
        <div className={styles.detail} style={{ bottom: advert.bottom ?? undefined }}>
          <LaunchDetailButton advert={advert} />
        </div>
      )}
      <div className={styles.skip}>
        <LaunchSkipCountdown advert={advert} />
      </div>
    </div>
  );
}
