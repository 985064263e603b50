/*
 * Holds one list of gifts for whoever needs it; callers wait for ensureLoaded before they look up
 * a gift by its id.
 */
import { Service } from "../../kit/service.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LiveGiftApi } from "./gift_api.ts";
import type { LiveGiftModel } from "./gift_models.ts";

/** The gifts of all live rooms. */
export class LiveGiftCatalog extends Service {
  readonly loaded = this.own(new Loaded(LiveGiftApi.fetchGifts, () => this.notify()));
  private loading: Promise<void> | undefined;

  get gifts(): readonly LiveGiftModel[] {
    return this.loaded.data ?? [];
  }

  async ensureLoaded(): Promise<void> {
    if (this.gifts.length > 0) return;
    // Calls that overlap share one request. If the list stays empty, a later call tries again.
    this.loading ??= this.loaded.load();
    await this.loading;
    this.loading = undefined;
  }

  giftById(id: number): LiveGiftModel | undefined {
    return this.gifts.find((gift) => gift.id === id);
  }
}
