import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { hideKeyboard } from "../../platform/keyboard.ts";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { bindSalesExpert, type ContactGroupModel, type ExpertServiceInfo, SearchApi } from "./search_api.ts";

const patienceMs = 1_000;
/** Some keyboards count a word of plain letters as unfinished for as long as it stands there. */
const composingPatienceMs = 2_000;

/** Searches as soon as the user stops typing. */
export class SearchController extends Controller {
  /** What stands in the field; an input method may still be composing it. */
  text = "";
  /** What is searched for, as soon as it is complete. */
  keyword = "";
  readonly results = this.own(
    new LoadedForUser(
      () => this.fetchResults(),
      () => this.notify(),
    ),
  );
  readonly scroll = new ScrollController();

  private searched = "";
  private isComposing = false;
  private readonly pause = this.own(new MutableDisposable());
  private readonly binds = this.single();

  override onInit(): void {
    this.own(this.scroll.userScrolls.on(hideKeyboard));
    void this.results.load();
  }

  enterText(text: string): void {
    this.text = text;
    if (this.isComposing) this.pause.hold(this.after(composingPatienceMs, () => this.search()));
    else this.takeKeyword();
    this.notify();
  }

  /** An input method has begun to make characters of what is typed, or has ended. */
  setComposing(isComposing: boolean): void {
    this.isComposing = isComposing;
    if (!isComposing && this.text !== this.keyword) this.takeKeyword();
    this.notify();
  }

  submit(): void {
    hideKeyboard();
    this.search();
  }

  async bind({ id, bind }: ExpertServiceInfo): Promise<void> {
    if (id === "") showToastMessage("用户不可用");
    if (id === "" || bind || !(await Session.ensureLoggedIn())) return;
    const reply = await this.binds.run(() => bindSalesExpert(id));
    if (!reply?.success) return;
    const bound = (item: ExpertServiceInfo) => (item.id === id ? { ...item, bind: true } : item);
    this.results.change((groups) => withItems(groups, bound));
  }

  private takeKeyword(): void {
    this.keyword = this.text;
    this.pause.hold(this.after(patienceMs, () => this.search()));
  }

  private search(): void {
    this.pause.clear();
    this.keyword = this.text;
    console.debug(`搜索: ${this.keyword}`);
    const isNew = this.keyword !== this.searched;
    this.searched = this.keyword;
    if (isNew) {
      this.results.startOver();
      this.scroll.element?.scrollTo({ top: 0 });
    } else void this.results.load();
  }

  private fetchResults() {
    return this.searched === "" ? SearchApi.index() : SearchApi.query(this.searched);
  }
}

const withItems = (
  groups: readonly ContactGroupModel[],
  change: (item: ExpertServiceInfo) => ExpertServiceInfo,
): ContactGroupModel[] => groups.map((group) => ({ ...group, list: group.list.map(change) }));
