/*
 * Draws the bar of a live room in one of two states: a pill with the buttons beside it, or the
 * input field in their place. A tap on the pill leads through the mute check and the turn to
 * upright before the field is mounted and focused. The draft belongs to the page controller, so
 * its text outlives the field and shows in the pill. The buttons share one wrapper that logs,
 * turns the screen upright and then opens something.
 */
import { useEffect, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { useUserService } from "../../account/user_service.ts";
import { platformService } from "../../chat/model/dialog_message.ts";
import { CustomerServicePopup } from "../../chat/service/customer_service_popup.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { LiveGiftButton } from "../gifts/live_gift_button.tsx";
import { openGiftPanel } from "../gifts/live_gift_panel.tsx";
import { openGoodsCart } from "../goods/live_goods_cart_panel.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { useRoomScreen } from "../room/room_screen.ts";
import { LiveChatInput } from "./live_chat_input.tsx";
import { openRoomMessages } from "./live_room_messages_sheet.tsx";
import styles from "./live_room_tool_bar.module.css";

/** Where one writes, gives, buys and asks. */
export function LiveRoomToolBar({ live }: { live: LivePageController }) {
  const { isMuted, room } = useView(live);
  const { isLying, turnUpright } = useRoomScreen();
  const draft = useView(live.draft);
  // One function for the life of the tip controller, so as a dependency it doesn't make the effect
  // run again at each drawing.
  const { hide } = live.toolBarTip;
  const [isWriting, setWriting] = useState(false);
  const field = useRef<HTMLInputElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the buttons have moved
  useEffect(() => hide, [hide, isLying, isWriting]);
  const isBehindWall = room.phase === "wall";
  // Depends on the boolean and not on the phase, so other changes of phase don't run it. When the
  // wall goes, the field stays closed until the next tap.
  useEffect(() => {
    if (isBehindWall) setWriting(false); // a trial that ends leaves the way to the purchase free
  }, [isBehindWall]);

  const write = async () => {
    // Logged before the mute check, so the taps of muted users count as well.
    live.logAction("点击输入框入口");
    if (isMuted) return;
    // An upright screen skips this wait, and everything below then still runs within the tap.
    if (isLying) await turnUpright();
    // A phone opens its keyboard only for a field that gets the focus with the tap.
    flushSync(() => setWriting(true));
    // Without the flush above, the field wouldn't be mounted yet and the ref would still be null.
    field.current?.focus();
  };
  return (
    <div className={styles.bar} data-lying={isLying}>
      {isWriting ? (
        <LiveChatInput
          draft={draft}
          field={field}
          onTap={() => live.logAction("点击输入框")}
          onClose={() => setWriting(false)}
        />
      ) : (
        <>
          <WritingPill isMuted={isMuted} text={draft.text} onTap={write} />
          <Buttons live={live} />
        </>
      )}
    </div>
  );
}

/**
 * Being muted wins over a draft, and a draft over the prompt: with the draft "hi", a muted user
 * still reads the notice.
 */
function WritingPill({ isMuted, text, onTap }: { isMuted: boolean; text: string; onTap: () => void }) {
  const { user } = useUserService();
  return (
    <button type="button" className={styles.pill} onClick={onTap}>
      <ExpertAvatarImage src={user?.avatar ?? ""} diameter={36} />
      <span>{isMuted ? "您已被禁言" : text || "说一说"}</span>
    </button>
  );
}

function Buttons({ live }: { live: LivePageController }) {
  const { detail, roomId, room } = useView(live);
  const { turnUpright } = useRoomScreen();
  const goods = useView(live.goods);
  // Makes a click handler. What `open` shows comes up only after turnUpright has settled; if that
  // fails, nothing opens.
  const act = (action: string, open: () => unknown) => async () => {
    live.logAction(action);
    await turnUpright();
    await open();
  };
  const openGifts = () =>
    openGiftPanel({ room, tabs: detail.giftRankShow === 1 ? ["gifts", "rank"] : ["gifts"] });
  // The load isn't awaited: the cart opens at once, and the goods may come while it is open.
  const openCart = () => {
    void goods.loaded.load();
    void openGoodsCart(live);
  };
  // A room without a service id of its own falls back to the platform's. Empty parts drop out of
  // sourceData: "Li" and 7 give "Li_7", no name gives "7".
  const openService = () =>
    CustomerServicePopup.show({
      serviceId: detail.csServiceId || platformService,
      from: "live",
      sourceData: [detail.expertName, roomId].filter(Boolean).join("_"),
      tj: { from: 1, expertId: detail.expertId, liveId: roomId },
    });
  return (
    <>
      {detail.tipShow === 1 && (
        <button
          type="button"
          aria-label="直播间消息"
          onClick={act("点击直播间消息入口", () => openRoomMessages(live.tips, detail.title))}
        >
          <AppImage src="assets/images/live/live_message_icon.png" width={42} />
        </button>
      )}
      <button
        ref={live.toolBarTip.refs.service}
        type="button"
        className={styles.round}
        aria-label="联系客服"
        onClick={act("点击客服按钮", openService)}
      >
        <AppImage src="assets/images/live/live_kefu_icon.png" width={38} />
      </button>
      {detail.giftShow === 1 && <LiveGiftButton live={live} onTap={act("点击礼物按钮", openGifts)} />}
      {goods.hasGoods && (
        <button
          ref={live.toolBarTip.refs.cart}
          type="button"
          className={styles.round}
          aria-label="购物车"
          onClick={act("点击购物车按钮", openCart)}
        >
          <AppImage src="assets/images/live/live_cart_icon.png" width={38} />
        </button>
      )}
    </>
  );
}
