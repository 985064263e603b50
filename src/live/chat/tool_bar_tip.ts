import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { liveTip } from "../live_tips.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { type RoomMessage, SeverChatMessageType } from "../room/room_message.ts";

const shownMs = 3_000;

/** The button that a bubble points at. */
type TippedButton = "service" | "cart";

const buttonOf = new Map<number, TippedButton>([
  [SeverChatMessageType.kefuTipAnimation, "service"],
  [SeverChatMessageType.cartTipAnimation, "cart"],
]);

/** The bubble with which a host points at a button of the tool bar. */
export class ToolBarTip extends Controller {
  shown: TippedButton | null = null;
  readonly buttons = new Map<TippedButton, HTMLElement>();
  readonly texts = { service: liveTip("kefu_tip", "联系客服"), cart: liveTip("cart_tip", "查看购物车") };
  /** For the buttons of the tool bar. A new one at each drawing would forget its button while the bubble is placed. */
  readonly refs = {
    service: (button: HTMLElement | null) => this.offer("service", button!),
    cart: (button: HTMLElement | null) => this.offer("cart", button!),
  };
  private readonly hiding = this.own(new MutableDisposable());

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(this.live.room.heard.on((message) => this.hear(message)));
  }

  /** The user sees a button. Gives what to do when it goes, maybe after the next one has come. */
  offer(name: TippedButton, button: HTMLElement): () => void {
    this.buttons.set(name, button);
    return () => void (this.buttons.get(name) === button && this.buttons.delete(name));
  }

  readonly hide = (): void => {
    this.hiding.clear();
    if (this.shown) this.set(null);
  };

  /** Nobody is pointed at what he doesn't see. */
  private hear({ type, message }: RoomMessage): void {
    const button = buttonOf.get(type);
    if (!button || !this.buttons.has(button) || !isLiveRoomPath(AppRouter.stack.top?.name ?? "")) return;
    if (message !== "") this.texts[button] = message;
    this.hiding.hold(this.after(shownMs, this.hide));
    this.set(button);
  }

  private set(button: TippedButton | null): void {
    this.shown = button;
    this.notify();
  }
}
