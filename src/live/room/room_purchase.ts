import { CouponScene } from "../../account/coupons/coupons_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { ForSale } from "../../pay/for_sale.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import type { LiveRoom } from "./live_room.ts";
import { LiveApi, type LiveRoomDetailModel, onAir, WatchRight } from "./live_room_api.ts";

/** Sells the access to a live room. */
export class RoomPurchase extends Controller {
  private readonly sale = this.own(
    new ForSale<LiveRoomDetailModel>(
      {
        fetch: () => LiveApi.fetchRoom(this.room.detail),
        isBought: ({ watch }) => watch === WatchRight.full,
        tellHeHasIt: (detail) => {
          this.room.take(detail);
          showToastMessage("您已解锁本场直播");
        },
        order: ({ liveId, price, status }) =>
          status > onAir ? null : { type: "liveRoom", price, params: { id: liveId, roomId: liveId, price } },
        coupons: ({ liveId, price }) => ({
          scene: CouponScene.liveRoom,
          otherId: String(liveId),
          gold: price,
        }),
      },
      () => this.notify(),
    ),
  );

  constructor(private readonly room: LiveRoom) {
    super();
  }

  override onInit(): void {
    this.own(disposable(this.room.subscribe("", () => this.closeWithRoom())));
  }

  /** The whole way from the tap. Gives whether the user has paid. */
  async unlock(): Promise<boolean> {
    const end = await this.sale.buy(async (room) => {
      this.room.take(room); // its price may have changed, or it hasn't heard of its end
      if (room.status > onAir) {
        showToastMessage("本场直播已结束");
        return null;
      }
      return (await confirmLateEntry(room)) ? this.sale.pay(room) : null;
    });
    if (end !== "paid") return false;
    showToastMessage("支付成功");
    this.room.openPaid();
    return true;
  }

  /** Nobody is asked to pay for a broadcast that is over. An order that is on its way ends first. */
  private closeWithRoom(): void {
    if (this.room.detail.status <= onAir || !this.sale.purchases.isRunning) return;
    const sheet = AppRouter.stack.routes.find(({ opener }) => isLiveRoomPath(opener?.name ?? ""));
    if (sheet?.mayLeave("elsewhere")) sheet.close();
  }
}

/** Who comes late is told how much of it is left. */
async function confirmLateEntry({ status, startTime, remainMinute }: LiveRoomDetailModel): Promise<boolean> {
  const start = tryParseDateTime(startTime);
  const minutes = status === onAir && start ? Math.floor((Date.now() - start.getTime()) / 60_000) : 0;
  if (minutes < 1) return true;
  const left = remainMinute > 0 ? `,\n预计剩余${remainMinute}分钟` : "";
  return askUser({
    title: "购买解锁",
    content: `本场直播已开播${minutes}分钟${left}`,
    confirmText: "解锁",
    cancelText: "再想想",
  });
}
