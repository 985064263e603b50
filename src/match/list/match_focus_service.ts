import { MatchSportsType } from "../../core/match_sports_type.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Emitter } from "../../kit/emitter.ts";
import { Service } from "../../kit/service.ts";
import { Latest } from "../../kit/tasks.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { fetchFocusedMatchIds, updateMatchFocus } from "./match_api.ts";

/** The followed matches of one sport. */
class FocusedMatches {
  ids: ReadonlySet<number> = new Set();
  /** What the user has just chosen; the backend hasn't answered yet. */
  readonly chosen = new Map<number, boolean>();
  readonly loads = new Latest();

  clear(): void {
    this.ids = new Set();
    this.chosen.clear();
    this.loads.cancel();
  }
}

/** The matches that the user follows. Every star reads them here, so that one set on a page is set on all. */
export class MatchFocusService extends Service {
  readonly changes = new Emitter();
  /** The backend has taken a change: lists of followed matches have to be loaded anew. */
  readonly saved = new Emitter();
  private readonly sports: Record<MatchSportsType, FocusedMatches> = {
    [MatchSportsType.football]: new FocusedMatches(),
    [MatchSportsType.basketball]: new FocusedMatches(),
  };

  override onInit(): void {
    this.own(Session.changes.on(() => this.loadAll()));
    this.own(Session.whenUserLeaves(() => this.clear()));
    this.own(Connectivity.changes.on((isOnline) => isOnline && this.loadAll()));
    this.loadAll();
  }

  isFocused(sport: MatchSportsType, id: number): boolean {
    const { ids, chosen } = this.sports[sport];
    return chosen.get(id) ?? ids.has(id);
  }

  /** Takes the ids from the backend; a failed request changes nothing. */
  async loadFocusedIds(sport: MatchSportsType): Promise<void> {
    if (Session.userId === "") return;
    const matches = this.sports[sport];
    const reply = await matches.loads.run(() => fetchFocusedMatchIds(sport, Session.userId));
    if (!reply?.data) return;
    matches.ids = new Set(reply.data.list);
    this.changes.emit();
  }

  /** Follows the match, or ends that. The star changes at once, and back when the backend refuses. */
  async toggleFocus(sport: MatchSportsType, id: number): Promise<void> {
    if (!Session.isSignedIn || Session.hasExpired) {
      await Session.ensureLoggedIn();
      return;
    }
    const matches = this.sports[sport];
    if (matches.chosen.has(id)) return;
    const { userId } = Session;
    const follows = !matches.ids.has(id);
    matches.chosen.set(id, follows);
    this.changes.emit();
    const { success, tip } = await updateMatchFocus(sport, id, follows, userId);
    if (userId !== Session.userId) return;
    matches.chosen.delete(id);
    if (success) {
      const others = [...matches.ids].filter((other) => other !== id);
      matches.ids = new Set(follows ? [...others, id] : others);
      if (follows) showToastMessage("关注成功");
      this.saved.emit();
    } else {
      showToastMessage(tip || (follows ? "关注失败" : "请求失败"));
      if (Session.hasExpired) void Session.ensureLoggedIn();
    }
    this.changes.emit();
    void this.loadFocusedIds(sport); // a load that began before the change would bring back the old state
  }

  private loadAll(): void {
    for (const sport of Object.values(MatchSportsType)) void this.loadFocusedIds(sport);
  }

  private clear(): void {
    for (const matches of Object.values(this.sports)) matches.clear();
    this.changes.emit();
  }
}

export const toggleFocus = (sport: MatchSportsType, id: number): Promise<void> =>
  Container.find(MatchFocusService).toggleFocus(sport, id);

/** Whether the user follows the match; the calling view is redrawn when that changes. */
export function useMatchFocus(sport: MatchSportsType, id: number): boolean {
  const service = Container.find(MatchFocusService);
  return useEmitter(service.changes, () => service.isFocused(sport, id));
}
