import { MatchSportsType } from "../../core/match_sports_type.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Emitter } from "../../kit/emitter.ts";
import { Service } from "../../kit/service.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { useBusy } from "../../kit/use_busy.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { fetchFollowedMatchIds, updateMatchFollow } from "./match_api.ts";

async function fetchMyMatchIds(sport: MatchSportsType): Promise<ApiResponse<ReadonlySet<number>>> {
  if (Session.userId === "") return ApiResponse.of(new Set());
  const reply = await fetchFollowedMatchIds(sport, Session.userId);
  return ApiResponse.map(reply, (followed) => new Set(followed?.list));
}

/** The matches that the user follows. Every star reads them here, so that one set on a page is set on all. */
export class MatchFollowService extends Service {
  readonly changes = new Emitter();
  /** The backend has taken a change: lists of followed matches have to be loaded anew. */
  readonly saved = new Emitter();
  private readonly followed = {
    [MatchSportsType.football]: this.matchesOf(MatchSportsType.football),
    [MatchSportsType.basketball]: this.matchesOf(MatchSportsType.basketball),
  };
  /** What the user has just chosen; the backend hasn't answered yet. */
  private readonly chosen = {
    [MatchSportsType.football]: new Map<number, boolean>(),
    [MatchSportsType.basketball]: new Map<number, boolean>(),
  };

  override onInit(): void {
    this.own(Session.whenUserLeaves(() => this.forgetChoices()));
    for (const sport of Object.values(MatchSportsType)) void this.loadFollowedIds(sport);
  }

  isFollowed(sport: MatchSportsType, id: number): boolean {
    return this.chosen[sport].get(id) ?? this.followed[sport].data?.has(id) ?? false;
  }

  /** Takes the ids from the backend; a failed request changes nothing. */
  loadFollowedIds(sport: MatchSportsType): Promise<void> {
    return this.followed[sport].load();
  }

  /** Follows the match, or ends that. The star changes at once, and back when the backend refuses. */
  async toggleMatchFollow(sport: MatchSportsType, id: number): Promise<void> {
    const follows = !this.isFollowed(sport, id);
    if (!Session.isSignedIn || Session.hasExpired) {
      if (!(await Session.ensureLoggedIn())) return;
      await this.loadFollowedIds(sport);
      if (this.isFollowed(sport, id) === follows) return; // since an earlier login
    }
    const chosen = this.chosen[sport];
    if (chosen.has(id)) return;
    const { userId } = Session;
    chosen.set(id, follows);
    this.changes.emit();
    const { success, tip } = await updateMatchFollow(sport, id, follows, userId);
    if (userId !== Session.userId) return;
    chosen.delete(id);
    if (success) {
      this.followed[sport].change(
        (ids) => new Set([...ids].filter((other) => other !== id).concat(follows ? id : [])),
        this.followed[sport].data ?? new Set(),
      );
      if (follows) showToastMessage("关注成功");
      this.saved.emit();
    } else {
      showToastMessage(tip || (follows ? "关注失败" : "请求失败"));
      Session.renewIfExpired();
    }
    this.changes.emit();
  }

  private matchesOf(sport: MatchSportsType): LoadedForUser<ReadonlySet<number>> {
    return this.own(
      new LoadedForUser(
        () => fetchMyMatchIds(sport),
        () => this.changes.emit(),
      ),
    );
  }

  private forgetChoices(): void {
    for (const chosen of Object.values(this.chosen)) chosen.clear();
    this.changes.emit();
  }
}

/** For a star: whether the user follows the match, and what a tap does. The id is 0 while the match is unknown. */
export function useMatchFollow(
  sport: MatchSportsType,
  id: number,
): [isFollowed: boolean, toggle: () => void] {
  const service = Container.find(MatchFollowService);
  const isFollowed = useEmitter(service.changes, () => service.isFollowed(sport, id));
  const [, run] = useBusy();
  return [isFollowed, () => id !== 0 && run(() => service.toggleMatchFollow(sport, id))];
}
