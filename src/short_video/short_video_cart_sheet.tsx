/*
 * Shows the goods of a video's expert in a dialog and reports when one is chosen.
 * `showShortVideoCart` hands its argument on as props; the sheet itself loads the goods, grouped
 * by label, and `PageStateView` stands between that loading and the list. A tap on an item closes
 * the sheet and then calls `onChosen`, so what a choice means is left to the caller.
 */
import { useRoute } from "../kit/page_stack_view.tsx";
import { fetchGoodsOfExpert } from "../live/goods/goods_api.ts";
import type { GoodsByLabel } from "../live/goods/goods_models.ts";
import { LabelledGoods } from "../live/goods/labelled_goods.tsx";
import { LiveGoodsItemView } from "../live/goods/live_goods_item_view.tsx";
import { AppImage } from "../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../ui/overlay/app_overlays.tsx";
import { LoadedForUser } from "../ui/page_states/loaded_for_user.ts";
import { PageStateView } from "../ui/page_states/page_state_view.tsx";
import { PageEmptyView } from "../ui/page_states/state_views.tsx";
import { useLoaded } from "../ui/page_states/use_loaded.ts";
import styles from "./short_video_cart_sheet.module.css";

interface ShortVideoCartSheetProps {
  expertId: string;
  /** Before the page of what was chosen opens. */
  onChosen: () => void;
}

export const showShortVideoCart = (cart: ShortVideoCartSheetProps): Promise<unknown> =>
  showAppGeneralDialog(<ShortVideoCartSheet {...cart} />, { label: "专家精选好物" });

const label = { color: "#222222", fontSize: 16 };
/**
 * Keeps the colour and overrides the size, 18 instead of 16: the spread has to come first.
 */
const selectedLabelStyle = { ...label, fontSize: 18, fontWeight: 600 };

/** What the expert of a video sells. */
function ShortVideoCartSheet({ expertId, onChosen }: ShortVideoCartSheetProps) {
  const route = useRoute();
  const loaded = useLoaded(() => fetchGoodsOfExpert(expertId), LoadedForUser);
  // Without data the map is empty, so its size can be read at once. The body is marked as having
  // labels from two on: a single group needs no choice.
  const goods: GoodsByLabel = loaded.data ?? new Map();
  const choose = () => {
    route.close();
    onChosen();
  };
  return (
    <div className={styles.sheet}>
      <AppImage
        className={styles.header}
        src="assets/images/video/short_video_cart_header.png"
        width={189}
        height={26}
      />
      <div className={styles.body} data-has-labels={goods.size > 1}>
        <PageStateView state={loaded.state} onRetry={() => loaded.startOver()}>
          {goods.size === 0 ? (
            <PageEmptyView text="暂无商品" />
          ) : (
            <LabelledGoods goods={goods} tabBar={{ height: 44, labelStyle: label, selectedLabelStyle }}>
              {(item) => <LiveGoodsItemView item={item} onTap={choose} />}
            </LabelledGoods>
          )}
        </PageStateView>
      </div>
    </div>
  );
}
