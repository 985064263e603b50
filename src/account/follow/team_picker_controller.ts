import { Controller } from "../../kit/controller.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { fetchTeamsForSelect } from "./follow_api.ts";

/** All teams that can be followed, by their leagues. */
export class TeamPickerController extends Controller {
  tabs = new TabController(0);
  readonly leagues = this.own(new Loaded(fetchTeamsForSelect, () => this.onLeagues()));

  override onInit(): void {
    void this.leagues.load();
  }

  private onLeagues(): void {
    const count = this.leagues.data?.length ?? 0;
    if (count !== this.tabs.length) this.tabs = new TabController(count);
    this.notify();
  }
}
