import { ExpertFollows, followExperts } from "../../account/follow/follows.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { sameTapMs } from "../../kit/double_tap.ts";
import { showToastMessage } from "../../kit/toast.ts";
import type { SuggestedExpert } from "./suggested_experts_api.ts";

const batchSize = 8;

/** Batch number `n`, counted from 1; empty when there is none. */
const splitIntoBatches = <T>(list: readonly T[], n: number): T[] =>
  n < 1 ? [] : list.slice((n - 1) * batchSize, n * batchSize);

/** Experts to follow, a few at a time and all of them ticked. */
export class SuggestedExperts extends Controller {
  private batch = 1;
  private readonly follows = this.single();
  private followedAt = Number.NEGATIVE_INFINITY;

  constructor(private experts: readonly SuggestedExpert[]) {
    super();
  }

  /** Who is followed, here or anywhere else, makes room for others. */
  override onInit(): void {
    this.own(ExpertFollows.changes.on(({ id, follows }) => follows && this.leaveOut(id)));
  }

  get currentBatch(): readonly SuggestedExpert[] {
    return splitIntoBatches(this.experts, this.batch);
  }

  toggle(id: string): void {
    this.experts = this.experts.map((expert) =>
      expert.id === id ? { ...expert, isSelected: !expert.isSelected } : expert,
    );
    this.notify();
  }

  nextBatch(): void {
    this.showBatch(this.batch + 1);
  }

  /** Follows those of the batch that are ticked. */
  async followSelected(): Promise<void> {
    if (performance.now() - this.followedAt < sameTapMs) return;
    await this.follows.run(async () => {
      if (!(await Session.ensureLoggedIn())) return;
      const selected = this.currentBatch.filter(({ id, isSelected }) => isSelected && id !== "");
      const ids = selected.map(({ id }) => id);
      if (!(await followExperts(ids))) return;
      this.followedAt = performance.now();
      showToastMessage("关注成功");
    });
  }

  private leaveOut(followed: string): void {
    this.experts = this.experts.filter(({ id }) => id !== followed);
    this.showBatch(this.batch);
  }

  /** After the last batch comes the first. */
  private showBatch(n: number): void {
    this.batch = splitIntoBatches(this.experts, n).length > 0 ? n : 1;
    this.notify();
  }
}
