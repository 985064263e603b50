import { UserService } from "../../account/user_service.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { Service } from "../../kit/service.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { openRecharge } from "../../pages/wallet_pages.ts";
import { toCents } from "../../pay/amounts.ts";
import { lookPatiently } from "../../pay/look_patiently.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import type { LiveRoom } from "../room/live_room.ts";
import { balanceTooLow, LiveGiftApi } from "./gift_api.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import type { LiveGiftModel } from "./gift_models.ts";

/** A tap that comes sooner was meant for the choice. */
const firstTapMs = 600;

/** A gift of which nobody has told whether it was paid. */
interface OpenOrder {
  userId: string;
  price: number;
  diamondsBefore: number;
}

/** Keeps it beyond the panel: whoever opens that anew would pay the gift once more. */
class LastGiftOrder extends Service {
  open: OpenOrder | null = null;
}

/** The gifts that a viewer can choose from and pay, and who has given most. */
export class GiftPanelController extends Controller {
  private chosen: LiveGiftModel | undefined;
  readonly rank = this.own(
    new Loaded(
      () => LiveGiftApi.fetchUserRank(this.room.roomId),
      () => this.notify(),
    ),
  );
  readonly orders = this.single();
  private shownAt = performance.now();
  private readonly lastOrder = Container.find(LastGiftOrder);

  constructor(
    private readonly room: LiveRoom,
    private readonly finish: () => void,
  ) {
    super();
  }

  override onInit(): void {
    this.own(Session.whenUserLeaves(() => this.finish()));
    this.own(disposable(this.room.subscribe("", () => this.closeWithRoom())));
    void this.rank.load();
    const catalog = Container.find(LiveGiftCatalog);
    // Gifts that come late come below a finger that meant something else.
    this.own(disposable(catalog.subscribe("", () => this.countTapsFromNow())));
    void catalog.ensureLoaded();
    void Container.find(UserService).loadUserInfo();
  }

  get selected(): LiveGiftModel | undefined {
    return this.chosen ?? Container.find(LiveGiftCatalog).gifts[0];
  }

  select(gift: LiveGiftModel): void {
    if (gift !== this.selected) this.countTapsFromNow();
    this.chosen = gift;
    this.notify();
  }

  /** One tap is one gift, whatever becomes of the reply. */
  async send(gift: LiveGiftModel): Promise<void> {
    if (performance.now() - this.shownAt < firstTapMs) return;
    const sending = this.orders.run(async () => {
      if (!(await Session.ensureLoggedIn()) || this.isClosed) return;
      if (await this.settleLastOrder()) await this.order(gift);
    });
    this.notify();
    await sending;
    this.notify();
    this.closeWithRoom();
  }

  async recharge(): Promise<void> {
    if ((await Session.ensureLoggedIn()) && !this.isClosed) void openRecharge();
  }

  /** A host who stops for a moment may get his gift a moment later. How an order ends, the user still hears. */
  private closeWithRoom(): void {
    const { phase } = this.room;
    if ((phase === "ended" || phase === "left") && !this.orders.isRunning) this.finish();
  }

  private countTapsFromNow(): void {
    this.shownAt = performance.now();
  }

  private async order({ id, price }: LiveGiftModel): Promise<void> {
    // Asked anew: another phone may have spent some since the panel was opened, and would be taken for this gift.
    const before = await Container.find(UserService).loadUserInfo();
    if (!before) return showUnlessTold("余额加载失败，请重试");
    const { userId } = Session;
    const { roomId, isOver } = this.room;
    if (isOver) return showToastMessage("本场直播已结束"); // nobody would see it
    const reply = await LiveGiftApi.orderGift(id, roomId);
    AppLogger.info("LiveAction", "赠送礼物", { roomId, giftId: id, price, code: reply.code });
    if (reply.success) this.onSent();
    else if (reply.code === balanceTooLow) {
      void Container.find(UserService).loadUserInfo();
      void offerRecharge();
    } else if (!isOutcomeOpen(reply)) showFailure(reply);
    else {
      const order = { userId, price, diamondsBefore: before.paoGold };
      const look = () => this.lookForOrder(order);
      const outcome = await lookPatiently(look, (found) => found !== "paid" && !this.isClosed);
      if (outcome === "unpaid") showToastMessage("赠送没有成功，请重试");
      if (outcome === "unknown") showToastMessage("赠送结果待确认，请稍后再试");
    }
  }

  /** Looks what became of a gift whose reply was lost, and asks the user when nobody knows. Gives whether he may go on. */
  private async settleLastOrder(): Promise<boolean> {
    const { open } = this.lastOrder;
    if (open?.userId !== Session.userId) return true;
    const outcome = await this.lookForOrder(open);
    if (outcome === "paid") showToastMessage("上一份礼物已送出"); // he may have meant the same one
    if (outcome !== "unknown") return outcome === "unpaid";
    const agrees = await askUser({
      look: "card",
      title: "赠送结果待确认",
      content: "上一份礼物可能已经送出，仍要再送一份吗？",
      cancelText: "稍后查看",
      confirmText: "再送一份",
    });
    if (agrees) this.lastOrder.open = null;
    return agrees && !this.isClosed;
  }

  /** The diamonds tell: when they are fewer by another amount, something else was bought as well. */
  private async lookForOrder(order: OpenOrder): Promise<"paid" | "unpaid" | "unknown"> {
    const { price, diamondsBefore } = order;
    const user = await Container.find(UserService).loadUserInfo();
    const spent = user ? toCents(diamondsBefore) - toCents(user.paoGold) : Number.NaN;
    this.lastOrder.open = spent === 0 ? null : order;
    if (spent === 0) return "unpaid";
    if (spent !== toCents(price)) return "unknown";
    this.onSent();
    return "paid";
  }

  private onSent(): void {
    this.lastOrder.open = null;
    void Container.find(UserService).refresh();
    this.finish();
  }
}

async function offerRecharge(): Promise<void> {
  const agrees = await askUser({
    content: "余额不足，请充值",
    confirmText: "前往充值",
  });
  if (agrees) void openRecharge();
}
