import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import type { ChatInfoModel } from "../room/live_room_api.ts";
import { type RoomMessage, SeverChatMessageType } from "../room/room_message.ts";
import { BagStatus, BagType, type ChatBagModel, isPrizeWaiting } from "./bag_models.ts";
import { LuckyBag } from "./lucky_bag.ts";

/** After a moment the server knows what has just happened. */
const newsMs = 1_000;

/** The lucky bags of a live room: a host may put up the next one before the last is over. */
export class RoomBags extends Controller {
  /** How a bag went for this user. */
  readonly results = new Emitter<LuckyBag>();

  private readonly bags = new Map<number, LuckyBag>();
  private knownInfo: ChatInfoModel | undefined;

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(this.live.room.heard.on((message) => this.hear(message)));
    this.own(disposable(this.live.subscribe("", () => this.followRoom())));
    this.followRoom();
  }

  /** The newest that still means something to the user, and older ones from which he has something to expect. */
  get shown(): readonly LuckyBag[] {
    const shown = [...this.bags.values()].filter(({ bag }) => bag !== null && isShown(bag));
    return shown.sort((a, b) => b.id - a.id).filter((bag, place) => place === 0 || bag.isAwaited);
  }

  /** Those that the end of the broadcast doesn't end for him. */
  get awaited(): readonly LuckyBag[] {
    return this.shown.filter(({ isAwaited }) => isAwaited);
  }

  find(id: number): LuckyBag {
    const known = this.bags.get(id);
    if (known) return known;
    const bag: LuckyBag = new LuckyBag(this.live, id, () => this.results.emit(bag));
    this.bags.set(id, this.own(bag.init()));
    this.own(disposable(bag.subscribe("", () => this.notify())));
    return bag;
  }

  /** The room asks anew what there is whenever the user comes back to it. */
  private followRoom(): void {
    const { chatInfo } = this.live;
    if (chatInfo === this.knownInfo) return;
    this.knownInfo = chatInfo;
    const isBack = this.bags.size > 0;
    if (chatInfo.bagId > 0) this.find(chatInfo.bagId);
    for (const bag of this.bags.values()) void bag.load({ isDraw: isBack });
  }

  private hear({ type, message }: RoomMessage): void {
    if (type !== SeverChatMessageType.luckyBag) return;
    const news = tryDecodeJsonMap(message);
    const bagId = parseIntOrZero(news?.id);
    if (bagId < 1 || parseIntOrZero(news?.roomId) !== this.live.roomId) return;
    this.after(newsMs, async () => {
      const bag = this.find(bagId);
      await bag.load({ isDraw: true });
      if (news?.status !== BagStatus.open) return;
      bag.isNew = true;
      this.notify();
    });
  }
}

/** A prize that nobody has taken yet keeps it there after the end. */
const isShown = (bag: ChatBagModel): boolean =>
  (bag.bagType === BagType.luck || bag.bagType === BagType.speed) &&
  (bag.status === BagStatus.open || bag.status === BagStatus.drawn || isPrizeWaiting(bag));
