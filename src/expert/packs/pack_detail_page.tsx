/*
 * Shows one pack, either opened for its holder or locked with its summary and a way to buy. The
 * controller owns the record; the content is drawn inside the loaded view, while the buy bar and
 * the floating buttons stand beside it and read the same record directly. An open pack shows its
 * updates or, if it has none of its own, a way to the expert's plans. The state of folds is the
 * one thing kept here and not in the controller.
 */
import { useState } from "react";
import { MarketingPositionTag } from "../../core/config/marketing_position.ts";
import { useController } from "../../kit/use_controller.tsx";
import { ShareButton } from "../../media/share/share_button.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import type { PackArguments } from "../../pages/plan_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PrimaryButton } from "../../ui/controls/primary_button.tsx";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { HtmlContentView } from "../../ui/html/html_content_view.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { PageBannerSlot } from "../../ui/marketing/page_banner_slot.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { UserWatermark } from "../../ui/watermark.tsx";
import { ExpertHomeTab } from "../home/expert_home_tabs.ts";
import { ExpertActivityAlertButton } from "../plans/activity_alert/activity_alert_button.tsx";
import { ActivityAlertViewType } from "../plans/activity_alert/expert_activity.tsx";
import { FloatingLiveBadge } from "../plans/floating_live_badge.tsx";
import type { ExpertPackModel, PackContentItem } from "../plans/models/pack_models.ts";
import { plansFreshMs } from "../plans/plan_feed.ts";
import { useResourceNote } from "../plans/resource_note.ts";
import { TextDivider } from "../plans/text_divider.tsx";
import { PackBuyBar } from "./pack_buy_bar.tsx";
import { PackDetailController } from "./pack_detail_controller.ts";
import styles from "./pack_detail_page.module.css";
import { PackHeaderCard } from "./pack_header_card.tsx";
import { hasUpdates, whereToRead } from "./pack_terms.ts";

/** What an expert writes for the holders of a pack, and how one becomes one. */
export function PackDetailPage(args: Required<PackArguments>) {
  const controller = useController(PackDetailController, () => new PackDetailController(args));
  const { pack, loaded } = controller;
  // False while nothing is loaded. It also tells the compiler that pack isn't null where it is
  // tested below, which holds as long as both are constants.
  const isOpen = pack?.open === 1;
  // What stands outside the loaded view isn't covered by its loading and empty states, so each of
  // those parts has to check for the pack itself. The buy bar is shown for an open pack too, as it
  // can be renewed.
  return (
    <PlainPage title="包月详情" actions={<ShareButton />} scrolls={false}>
      <CurrentPart of={[loaded]} isLive={false} freshMs={plansFreshMs}>
        <LoadedView of={loaded} emptyText="该套餐已下架">
          {(shown) => (
            <div className={styles.content}>
              <PageBannerSlot page={MarketingPositionTag.plan} target={shown.expertId} />
              <PackHeaderCard pack={shown} controller={controller} />
              {isOpen ? <OpenContent pack={shown} /> : <LockedContent pack={shown} />}
            </div>
          )}
        </LoadedView>
      </CurrentPart>
      {pack && <PackBuyBar pack={pack} onPay={() => controller.openPurchase()} />}
      {pack && pack.payRoomId > 0 && <FloatingLiveBadge expertId={pack.expertId} roomId={pack.payRoomId} />}
      {isOpen && pack.kefuPop && (
        <ExpertActivityAlertButton expertId={pack.expertId} id={pack.id} kind={ActivityAlertViewType.pack} />
      )}
    </PlainPage>
  );
}

function OpenContent({ pack }: { pack: ExpertPackModel }) {
  // Asked before the length of the list: a pack without updates of its own would otherwise tell
  // its holder to wait for some.
  if (!hasUpdates(pack)) return <WayToPlans pack={pack} />;
  if (pack.list.length > 0) return <Updates items={pack.list} />;
  return <p className={styles.nothing}>专家还没有更新，更新后会显示在这里</p>;
}

/** The content of some packs are the expert's plans, which stand on his page. */
const WayToPlans = ({ pack }: { pack: ExpertPackModel }) => (
  <section className={styles.card}>
    <HtmlContentView html={pack.summary} className={styles.text} />
    <p className={styles.way}>{whereToRead(pack)}</p>
    <PrimaryButton onClick={() => openExpert({ expertId: pack.expertId, index: ExpertHomeTab.plans })}>
      查看方案
    </PrimaryButton>
  </section>
);

function LockedContent({ pack }: { pack: ExpertPackModel }) {
  // An empty note leaves out the whole paragraph below, not just its words.
  const tips = useResourceNote("pack_tips");
  return (
    <>
      <section className={styles.card}>
        <HtmlContentView html={pack.summary} className={styles.text} />
        <TextDivider text="以下文字为付费内容" />
        <p className={styles.lock}>
          <AppImage src="assets/images/pack/pack_lock.png" width={64} />
          付费后可查看包月内容
        </p>
      </section>
      {tips !== "" && <p className={styles.tips}>{tips}</p>}
    </>
  );
}

/** Updates of the same time fold together. */
function Updates({ items }: { items: readonly PackContentItem[] }) {
  // Holds the times whose updates the user has turned from the state the backend gave them, not
  // the times that are open. Empty means that every update stands as it was delivered.
  const [toggled, setToggled] = useState<readonly string[]>([]);
  // A first tap adds the time and a second takes it out again: [] becomes ["t"], then []. The
  // state is replaced by a new array, never changed in place, or React would see no change.
  const toggle = (time: string) =>
    setToggled(toggled.includes(time) ? toggled.filter((other) => other !== time) : [...toggled, time]);
  // Since folds are kept by time, an update that moves to another index after a reload keeps its
  // fold while this component stays mounted.
  return items.map(({ content, createTime, isFold }, index) => {
    // The two flags differ when exactly one is true. A folded update that wasn't tapped gives true
    // !== false, so it stays folded; after a tap true !== true opens it. One that came open gives
    // false !== true after a tap, and folds. Updates with the same time share the tap, but each
    // turns from its own start.
    const isFolded = isFold !== toggled.includes(createTime);
    return (
      // biome-ignore lint/suspicious/noArrayIndexKey: updates have nothing else to tell them apart
      <section key={index} className={styles.card}>
        <button
          type="button"
          className={styles.update}
          aria-expanded={!isFolded}
          onClick={() => toggle(createTime)}
        >
          {formatDateWithToday(createTime, "MM-dd HH:mm")}更新
          <AppImage src={`assets/images/common/arrow/arrow_${isFolded ? "down" : "up"}.png`} width={14} />
        </button>
        {!isFolded && (
          <div className={styles.update_text}>
            <HtmlContentView html={content} className={styles.text} />
            <UserWatermark />
          </div>
        )}
      </section>
    );
  });
}
