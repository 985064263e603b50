/*
 * Leads through the introducing pictures by swiping, with a `TabController` as the single source
 * of the current page. Its changes redraw the controls around the pictures; skipping and starting
 * both just close the route.
 */
import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import styles from "./guide_page.module.css";

const dots = { size: 8, activeWidth: 18, colour: "#d9d9d9", activeColour: "var(--brand)", spacing: 5 };

export const guideBackground = "assets/images/guide/guide_bg.png";

/** Pictures that introduce the app, side by side. */
export function GuidePage({ pages }: { pages: readonly string[] }) {
  const { close } = useRoute();
  // The number of pages is fixed at the first render, so a later change of `pages` wouldn't reach
  // the controller. The addresses also serve as keys and must differ from each other.
  const [controller] = useState(() => new TabController(pages.length));
  const index = useEmitter(controller.changes, () => controller.index);
  // With four pages, index 3 is the last: "跳过" disappears, and "立即体验" takes the place of the dots.
  // A guide of a single page starts out in this state.
  const isLast = index === pages.length - 1;
  return (
    <div className={styles.page}>
      <AppImage className={styles.background} src={guideBackground} width="100%" height="100%" />
      <div className={styles.top}>
        {!isLast && (
          <button type="button" className={styles.skip} onClick={() => close()}>
            跳过
          </button>
        )}
      </div>
      <div className={styles.pictures}>
        <TabPages controller={controller} keep="neighbours">
          {pages.map((page) => (
            <div key={page} className={styles.place}>
              <AppImage className={styles.picture} src={page} width="" fit="fill" />
            </div>
          ))}
        </TabPages>
      </div>
      <div className={styles.bottom}>
        {isLast ? (
          <button type="button" className={styles.start} onClick={() => close()}>
            立即体验
          </button>
        ) : (
          <PageDots count={pages.length} index={index} style={dots} duration={300} />
        )}
      </div>
    </div>
  );
}
