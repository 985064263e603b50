/*
 * Takes a tap on a gift through to a paid order and decides when the panel closes. A tap enters
 * through send, which drops it if it comes too soon, then passes through the single runner in
 * orders, a login and order, which sorts the outcome. The time in shownAt starts anew when the
 * choice or the catalog changes. A login, a dialog or a request can outlast the panel, so the
 * steps before the payment stop once isClosed is set, while the outcome of a payment is still
 * reported.
 */
import { UserService } from "../../account/user_service.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openRecharge } from "../../pages/wallet_pages.ts";
import { OpenPayments, onNobodyKnows } from "../../pay/open_payments.ts";
import { isOpen } from "../../pay/pending_payment.ts";
import { fetchNewestRecordId } from "../../pay/wallet/wallet_records.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import type { LiveRoom } from "../room/live_room.ts";
import { balanceTooLow, LiveGiftApi } from "./gift_api.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import type { LiveGiftModel } from "./gift_models.ts";

/** A tap that comes sooner was meant for the choice. */
const firstTapMs = 600;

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
    // Until the viewer chooses, the first gift of the catalog counts as selected. The result is
    // undefined while the catalog is empty.
    return this.chosen ?? Container.find(LiveGiftCatalog).gifts[0];
  }

  select(gift: LiveGiftModel): void {
    // This must compare before chosen changes. Tapping the gift that is already selected, even one
    // selected by default, doesn't start the wait again.
    if (gift !== this.selected) this.countTapsFromNow();
    this.chosen = gift;
    this.notify();
  }

  /** One tap is one gift, whatever becomes of the reply. */
  async send(gift: LiveGiftModel): Promise<void> {
    // With shownAt at 1000, a tap at 1450 is dropped and one at 1600 goes through.
    if (performance.now() - this.shownAt < firstTapMs) return;
    const sending = this.orders.run(async () => {
      if (!(await Session.ensureLoggedIn()) || this.isClosed) return;
      await this.order(gift);
    });
    // Views read orders.isRunning, so they are told once after the run is started and again after
    // it has settled.
    this.notify();
    await sending;
    this.notify();
    // A room that ended during the order couldn't close the panel then, so the check is made again
    // here.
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
    const payments = Container.find(OpenPayments);
    const gift = { type: "gift", id: String(id), price } as const;
    // The viewer may close the panel while a question or a request is pending, hence isClosed is
    // read again after it.
    if (!(await payments.mayPayAgain(gift, askToGiveAgain)) || this.isClosed) return;
    // The newest record is fetched before the order and handed over as since. If it can't be had,
    // the order stops before anything is sent.
    const since = await fetchNewestRecordId();
    if (this.isClosed) return;
    if (since === null) return void (await onNobodyKnows("余额加载失败，请重试"));
    // Read after the waits above, so that a room which ended meanwhile gets no order.
    const { roomId, isOver } = this.room;
    if (isOver) return showToastMessage("本场直播已结束"); // nobody would see it
    const send = () => LiveGiftApi.orderGift(id, roomId);
    // The request goes in as a function, so nothing is sent until payments calls it. No isClosed
    // check follows, because the viewer must learn the outcome even after the panel has gone.
    const { outcome, reply } = await payments.order(this, { ...gift, since, send });
    AppLogger.info("LiveAction", "赠送礼物", { roomId, giftId: id, price, code: reply.code });
    if (outcome === "paid") this.onSent();
    else if (isOpen(outcome)) showToastMessage("赠送结果待确认，请稍后再试");
    else if (reply.code === balanceTooLow) {
      void Container.find(UserService).loadUserInfo();
      void offerRecharge();
    } else showFailure(reply);
  }

  private onSent(): void {
    if (this.room.isOver) showToastMessage("礼物已送出"); // its effect shows no more
    void Container.find(UserService).refresh();
    this.finish();
  }
}

const askToGiveAgain = () =>
  askUser({
    look: "card",
    title: "赠送结果待确认",
    content: "上一份礼物可能已经送出，仍要再送一份吗？",
    cancelText: "稍后查看",
    confirmText: "再送一份",
  });

async function offerRecharge(): Promise<void> {
  const agrees = await askUser({
    content: "余额不足，请充值",
    confirmText: "前往充值",
  });
  if (agrees) void openRecharge();
}
