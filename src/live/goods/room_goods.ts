import { emptyIfUnreadable, optional } from "../../core/json/schema.ts";
import { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { Controller } from "../../kit/controller.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { SeverChatMessageType } from "../room/room_message.ts";
import type { LiveRoomUiEvent } from "../room/room_message_store.ts";
import { fetchGoodsOfRoom } from "./goods_api.ts";
import { GoodsType, type LiveGoodsItem } from "./goods_models.ts";

const mostCards = 20;
/** Until the host shows something, the cart is there with its first goods. */
const firstCards = 2;

/** A plan or a pack that floats beside the chat. */
export type LiveFloatGoodsEntry = { id: number } & (
  | { plan: ExpertPlanModel; pack?: undefined }
  | { pack: ExpertPackModel; plan?: undefined }
);

const readPlan = emptyIfUnreadable(optional(ExpertPlanModel)).fromJson;
const readPack = emptyIfUnreadable(optional(ExpertPackModel)).fromJson;

/** What the host sells in a room. */
export class RoomGoods extends Controller {
  readonly loaded = this.own(
    new LoadedForUser(
      () => fetchGoodsOfRoom(this.live.roomId),
      () => this.onLoaded(),
    ),
  );
  /** What floats beside the chat, the newest first. */
  cards: readonly LiveFloatGoodsEntry[] = [];
  carousel = new TabController(0);
  isCarouselOpen = true;

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(this.live.messages.events.on((event) => event.kind === "showGoods" && this.show(event)));
    this.own(this.live.returns.on(() => this.loaded.load()));
    void this.loaded.load();
  }

  get hasGoods(): boolean {
    return this.items.length > 0;
  }

  closeCarousel(): void {
    this.isCarouselOpen = false;
    this.notify();
  }

  private get items(): LiveGoodsItem[] {
    return [...(this.loaded.data?.values() ?? [])].flat();
  }

  private onLoaded(): void {
    if (this.cards.length === 0) this.setCards(this.items.flatMap(cardOf).slice(0, firstCards));
    this.notify();
  }

  private show({ type, id, goods }: LiveRoomUiEvent & { kind: "showGoods" }): void {
    const isPlan = type === SeverChatMessageType.pushPlan;
    const goodsType = isPlan ? GoodsType.plan : GoodsType.pack;
    const [card] = cardOf({
      id,
      goodsType,
      plan: isPlan ? readPlan(goods) : null,
      pack: isPlan ? null : readPack(goods),
    });
    if (!card) return;
    this.isCarouselOpen = true;
    this.setCards([card, ...this.cards.filter((other) => other.id !== id)].slice(0, mostCards));
    this.notify();
  }

  /** The newest is shown first. */
  private setCards(cards: readonly LiveFloatGoodsEntry[]): void {
    this.cards = cards;
    this.carousel = new TabController(cards.length);
  }
}

/** Nothing for goods of a kind that this app doesn't know. */
function cardOf({
  id,
  goodsType,
  plan,
  pack,
}: Pick<LiveGoodsItem, "id" | "goodsType" | "plan" | "pack">): LiveFloatGoodsEntry[] {
  if (goodsType === GoodsType.plan && plan) return [{ id, plan }];
  return goodsType === GoodsType.pack && pack ? [{ id, pack }] : [];
}
