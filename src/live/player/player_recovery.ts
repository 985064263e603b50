import { AppLivePlayerState } from "./player_state.ts";

/** The ways to bring a stream back, in the order in which they are tried. */
type RecoveryStage = "none" | "firstScreen" | "quickRetry" | "reloading" | "fallback";

/** What has been tried since the stream last ran well. */
export interface Recovery {
  readonly stage: RecoveryStage;
  /** Those of this stage. */
  readonly tries: number;
}

export const noRecovery: Recovery = { stage: "none", tries: 0 };

interface StreamFailure {
  /** Whether the stream had shown a picture. */
  hadPicture: boolean;
  /** Whether it has come to its end, rather than broken down. */
  hasEnded: boolean;
  /** Whether it didn't break down at all: the line is too slow for it. */
  wasSlow: boolean;
}

/** What to do about a failure. */
interface RecoveryStep extends Recovery {
  /** What the user is told until it plays again; the picture stays as it is without it. */
  state?: AppLivePlayerState;
  waitMs: number;
  /** The stream may have moved. */
  asksForAddress: boolean;
  showsNetworkTip: boolean;
}

const stages = {
  firstScreen: { maxTries: 3, waitMs: 1_000 },
  quickRetry: { maxTries: 1, waitMs: 1_000 },
  reloading: { maxTries: 5, waitMs: 3_000 },
  fallback: { maxTries: Number.POSITIVE_INFINITY, waitMs: 5_000 },
};
const triesBeforeNetworkTip = 2;

export function stepAfterFailure(soFar: Recovery, failure: StreamFailure): RecoveryStep {
  const stage = stageAfter(soFar, failure);
  const tries = stage === soFar.stage ? soFar.tries + 1 : 1;
  return {
    stage,
    tries,
    state: stateDuring(stage, failure),
    waitMs: stages[stage].waitMs,
    asksForAddress: stage === "reloading" || stage === "fallback",
    showsNetworkTip: stage === "reloading" && (failure.wasSlow || tries > triesBeforeNetworkTip),
  };
}

function stageAfter({ stage, tries }: Recovery, { hadPicture, hasEnded }: StreamFailure) {
  if (hasEnded) return "fallback";
  if (stage === "none") return hadPicture ? "quickRetry" : "firstScreen";
  if (tries < stages[stage].maxTries) return stage;
  return stage === "quickRetry" ? "reloading" : "fallback";
}

function stateDuring(stage: RecoveryStage, { hadPicture, hasEnded }: StreamFailure) {
  if (stage === "firstScreen") return AppLivePlayerState.firstLoad;
  if (stage === "reloading") return AppLivePlayerState.loading;
  if (stage !== "fallback") return undefined;
  return hadPicture || hasEnded ? AppLivePlayerState.leave : AppLivePlayerState.failedBeforePlay;
}
