/*
 * Lays out the page that sells one pack: a picture, the sections about the loaded pack and a bar
 * for buying. `PackPurchasePage` makes the controller, reads pack, term and load state from it,
 * and works out the gifts from the first two. The sections stand inside `LoadedView`, whereas the
 * bar needs both a pack and a term, so it is absent for a pack with no duration on sale.
 */
import { useRouteOf } from "../../core/navigation/page_opener.ts";
import { useController } from "../../kit/use_controller.tsx";
import { openPackPurchase, type PackArguments } from "../../pages/plan_pages.ts";
import { PicturePage } from "../../ui/bars/picture_page.tsx";
import { HtmlContentView } from "../../ui/html/html_content_view.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { useResourceNote } from "../plans/resource_note.ts";
import { PackBuyToolsBar } from "./pack_buy_tools_bar.tsx";
import { PackEquityView } from "./pack_equity_view.tsx";
import { PackPurchaseController } from "./pack_purchase_controller.ts";
import styles from "./pack_purchase_page.module.css";
import { PackRenewGiftView } from "./pack_renew_gift_view.tsx";
import { giftsFor, hasUpdates } from "./pack_terms.ts";

/** Sells a pack for one of its durations. */
export function PackPurchasePage(args: Required<PackArguments>) {
  const route = useRouteOf(openPackPurchase);
  // `finish` closes the route with `true`, which is how whoever opened this page learns that the
  // pack was bought.
  const controller = useController(
    PackPurchaseController,
    () => new PackPurchaseController(args, () => route.close(true)),
  );
  const { pack, term, loaded } = controller;
  // The gifts hang on the price of the chosen term, so another duration can bring the gift card or
  // take it away: a gift bounded by 50 and 100 comes with a price of 88 but not with 220.
  const gifts = pack && term ? giftsFor(pack, term.price) : [];
  return (
    <PicturePage
      title={pack && titleOf(pack)}
      picture="assets/images/pack/pack_buy_bg.png"
      pictureHeight={309}
    >
      <LoadedView of={loaded} emptyText="该套餐已下架">
        {(shown) => (
          <div className={styles.content}>
            <PackBuyHeaderView pack={shown} />
            <PackEquityView pack={shown} controller={controller} />
            {gifts.length > 0 && (
              <PackRenewGiftView
                pack={shown}
                gifts={gifts}
                end={controller.renewalEnd}
                onEnd={() => loaded.load()}
              />
            )}
            <PackNoticeView notice={shown.notice} />
            <PackBuyTipsView />
          </div>
        )}
      </LoadedView>
      {pack && term && <PackBuyToolsBar pack={pack} term={term} controller={controller} />}
    </PicturePage>
  );
}

/**
 * Without an expert's name the title stays empty instead of being the suffix alone.
 */
const titleOf = (pack: ExpertPackModel) =>
  pack.expertName && pack.expertName + (hasUpdates(pack) ? "超值套餐" : "专家订阅权益");

const PackBuyHeaderView = ({ pack }: { pack: ExpertPackModel }) => (
  <section className={styles.expert}>
    <ExpertAvatarImage src={pack.expertLogo} diameter={50} />
    <div className={styles.about}>
      <span className={styles.name}>
        {pack.expertName}
        {pack.expertTag !== "" && <small>{pack.expertTag}</small>}
      </span>
      <HtmlContentView html={pack.expertInfo} className={styles.info} />
    </div>
  </section>
);

/**
 * HTML shows a plain newline as a space, so each becomes a `<br/>` to keep the lines of the notice
 * apart.
 */
const PackNoticeView = ({ notice }: { notice: string }) => (
  <section className={styles.notice}>
    <h2>订购须知</h2>
    <HtmlContentView html={notice.replaceAll("\n", "<br/>")} className={styles.notice_text} />
  </section>
);

function PackBuyTipsView() {
  const tips = useResourceNote("pack_buy_tips");
  return tips !== "" && <p className={styles.tips}>{tips}</p>;
}
