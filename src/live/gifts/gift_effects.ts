import { AppLogger } from "../../core/log/app_logger.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { playSound } from "../../platform/sounds.ts";
import { LivePlayerController } from "../player/live_player_controller.ts";
import { AppLivePlayerState } from "../player/player_state.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { joinLine } from "../waiting_line.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import { fetchGiftFiles, type GiftAnimation, readGiftAnimation, readGiftSound } from "./gift_files.ts";
import { listenForGifts } from "./gift_messages.ts";
import type { LiveGiftMessage, LiveGiftModel } from "./gift_models.ts";

const pauseMs = 300;
const mostWaiting = 3;
/** Of a gift whose animation can't be read, its picture is shown. */
const pictureMs = 2_500;
/** A player may not tell that it has come to the end. */
const patienceMs = 1_000;

export interface GiftEffect {
  /** Tells it from others of the same gift. */
  number: number;
  gift: LiveGiftModel;
  animation: GiftAnimation | null;
}

/** Shows what is given in a room, one gift after the other, each with its sound. */
export class GiftEffects extends Controller {
  current: GiftEffect | null = null;
  private waiting: LiveGiftMessage[] = [];
  /** From the turn of a gift to the end of the pause after it. */
  private isBusy = false;
  private isSeen = false;
  private count = 0;
  private hasFetchedFiles = false;
  private readonly end = this.own(new MutableDisposable());
  private readonly sound = this.own(new MutableDisposable());

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(listenForGifts(this.live, (message) => this.add(message)));
    this.own({ dispose: this.stream.subscribe("", () => this.fetchFiles()) });
    void this.fetchFiles();
  }

  private get stream() {
    return Container.find(LivePlayerController).stream;
  }

  /** Once the picture runs, which needs the line more. */
  private async fetchFiles(): Promise<void> {
    if (this.hasFetchedFiles || this.stream.state !== AppLivePlayerState.playing) return;
    this.hasFetchedFiles = true;
    const catalog = Container.find(LiveGiftCatalog);
    await catalog.ensureLoaded();
    await fetchGiftFiles(catalog.gifts, () => !this.isClosed);
  }

  /** What is given while the user looks at something else isn't shown later. */
  setSeen(isSeen: boolean): void {
    this.isSeen = isSeen;
    if (isSeen) return;
    this.waiting = [];
    this.sound.clear();
    if (this.current) this.finish(this.current);
  }

  private add(message: LiveGiftMessage): void {
    if (!this.isSeen) return;
    this.waiting = joinLine(this.waiting, message, { most: mostWaiting, stays: ({ isOwn }) => isOwn });
    if (!this.isBusy) void this.showNext();
  }

  /** Whoever shows an effect says when it is over. */
  finish(effect: GiftEffect): void {
    if (effect !== this.current) return;
    this.end.clear();
    this.current = null;
    this.notify();
    this.after(pauseMs, () => this.showNext());
  }

  private async showNext(): Promise<void> {
    const next = this.waiting.shift();
    this.isBusy = next !== undefined;
    if (!next) return;
    const { gift } = next;
    const animation = await readGiftAnimation(gift);
    if (!this.isSeen) this.isBusy = false;
    if (this.isClosed || !this.isSeen) return;
    const effect = { number: ++this.count, gift, animation };
    this.current = effect;
    this.notify();
    void this.playSoundOf(effect);
    const durationMs = animation ? animation.durationMs + patienceMs : pictureMs;
    this.end.hold(this.after(durationMs, () => this.finish(effect)));
  }

  /** Who has silenced the room hears no gifts either. */
  private async playSoundOf(effect: GiftEffect): Promise<void> {
    const file = await readGiftSound(effect.gift);
    if (!file || effect !== this.current || this.stream.player.isMuted) return;
    try {
      this.sound.hold(await playSound(file));
    } catch (error) {
      AppLogger.warning("LiveAudio", "礼物音效播放失败", { giftId: effect.gift.id }, error);
    }
  }
}
