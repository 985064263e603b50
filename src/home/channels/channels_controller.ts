import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { fetchResourceList, lastResourceList } from "../../core/config/resource_lists.ts";
import { isSameRecord } from "../../core/json/json_text.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Emitter } from "../../kit/emitter.ts";
import { Service } from "../../kit/service.ts";
import { Unasked } from "../../kit/unasked.ts";
import { openSearch } from "../../pages/expert_pages.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import type { Channel, ChannelKinds } from "./channel.ts";
import { type FloatButtonModel, findFloatButton } from "./float_button.ts";

/** A list that is known already is asked for when the first screen is there. */
const firstScreenMs = 1_000;

/** The channels under a main tab. They can be chosen before their page was ever opened. */
export abstract class ChannelsController<C extends Channel> extends Service {
  /** Of the main tab. */
  abstract readonly path: string;
  abstract readonly kinds: ChannelKinds<C>;
  channels: readonly C[] = [];
  /** None until the channels are known. */
  tabs: TabController | null = null;
  floatButton: FloatButtonModel | null = null;
  /** Tells the id of the channel on the screen when the user taps the main tab twice: it goes back to its start. */
  readonly returns = new Emitter<string>();

  /** The editors' list of channels. */
  protected abstract readonly listId: string;
  /** Stand there as long as the editors have none. */
  protected abstract readonly builtInChannels: readonly C[];

  private readonly list = this.own(
    new Loaded(
      () => fetchResourceList(this.listId),
      () => this.onList(),
    ),
  );
  /** False while the built-in channels stand in, and the user has chosen none of them. */
  private isSettled = false;
  /** What a link has asked for before the channels were known. */
  private wantedRid = "";

  get channel(): C | undefined {
    return this.channels[this.tabs?.index ?? 0];
  }

  override onInit(): void {
    this.own(MainTabEvents.selected.on((path) => path === this.path && this.onPageShown()));
    this.own(MainTabEvents.tappedTwice.on((path) => path === this.path && this.returnToStart()));
    const last = lastResourceList(this.listId);
    if (last) {
      this.show(last);
      this.after(firstScreenMs, () => this.loadUnlessDone());
    } else void this.list.load();
  }

  /** Shows the first channel of this kind, as soon as the channels are known. */
  switchToTab(rid: string): void {
    const index = this.channels.findIndex((channel) => channel.rid === rid);
    if (index >= 0) this.tabs!.select(index);
    else if (!this.list.data) this.wantedRid = rid;
  }

  openSearch(): void {
    void openSearch();
  }

  /** Those of the editors' entries that are channels which this app knows. */
  protected abstract readChannels(items: readonly ResourceConfigItem[]): readonly C[];
  /** The id of the channel that the page opens with; with any other text it is the first. */
  protected abstract firstChannelId(channels: readonly C[], items: readonly ResourceConfigItem[]): string;
  /** Whenever the user comes to a channel: from another one, or from another main tab. */
  protected onChannelShown(): void {}

  private onPageShown(): void {
    this.loadUnlessDone();
    this.onChannelShown();
  }

  private returnToStart(): void {
    if (this.channel) this.returns.emit(this.channel.id);
  }

  private loadUnlessDone(): void {
    if (!this.list.data) void this.list.load();
  }

  private onList(): void {
    const { data } = this.list;
    if (data) {
      this.isSettled ||= Unasked.isRunning; // what comes by itself leaves the user where he is
      this.show(data);
      this.wantedRid = "";
    } else if (!this.tabs) this.show([]);
  }

  /** A list that has changed leaves the user in the channel that he is in. */
  private show(items: readonly ResourceConfigItem[]): void {
    const known = this.readChannels(items);
    this.floatButton = findFloatButton(items);
    const channels = known.length > 0 ? known : this.builtInChannels;
    if (!isSameRecord(channels, this.channels)) {
      const channel = this.isSettled ? this.channel : undefined;
      const first = this.firstChannelId(channels, items);
      const index =
        indexOf(channels, ({ rid }) => rid === this.wantedRid) ??
        indexOf(channels, ({ id }) => id === (channel?.id ?? first)) ??
        indexOf(channels, ({ rid }) => rid === channel?.rid);
      this.channels = channels;
      this.isSettled = known.length > 0;
      this.tabs = new TabController(channels.length, index);
      this.tabs.changes.on(() => this.onChannelChosen());
      this.tabs.returns.on(() => this.showPopUps());
      this.onChannelShown();
    }
    this.notify();
  }

  private onChannelChosen(): void {
    this.wantedRid = ""; // the user has gone elsewhere meanwhile
    this.isSettled = true;
    this.showPopUps();
    this.kinds[this.channel!.rid]!.onChosen?.();
    this.onChannelShown();
    this.notify();
  }

  /** Also when its title is tapped once more. */
  private showPopUps(): void {
    const { popUpName } = this.kinds[this.channel!.rid]!;
    if (popUpName) void PopupScheduler.showForPage(popUpName);
  }
}

/** Undefined when there is none. */
function indexOf<T>(items: readonly T[], isWanted: (item: T) => boolean): number | undefined {
  const index = items.findIndex(isWanted);
  return index < 0 ? undefined : index;
}
