/*
 * Draws the way into a group from the controller's state: a spinner while loading, a failure with
 * a retry, or the group with one button. What the button says and whether it can be pressed follow
 * from `joinStatus`, and for `notJoined` the label also depends on `isPass`. A press goes to
 * `controller.submit`, whose notifications bring the new status back into `Group`.
 */
import { useRouteOf } from "../../core/navigation/page_opener.ts";
import { useController } from "../../kit/use_controller.tsx";
import { openGroupApply } from "../../pages/chat_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { Spinner } from "../../ui/controls/spinner.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { LoadingStateView, PageFailureView } from "../../ui/page_states/state_views.tsx";
import { type GroupApplyDetail, GroupJoinStatus } from "./group_api.ts";
import styles from "./group_apply.module.css";
import { GroupApplyController } from "./group_apply_controller.ts";

/** What somebody sees who has scanned the code of a group. */
export function GroupApplyPage({ groupId }: { groupId: number }) {
  const route = useRouteOf(openGroupApply);
  const controller = useController(
    GroupApplyController,
    () => new GroupApplyController(groupId, route.close),
  );
  // For `alreadyJoined` no group is drawn below: the controller is closing the page by then, and a
  // button would only flash up.
  const { detail, failure } = controller;
  return (
    <PlainPage title="加入群聊" background="var(--surface)" scrolls={false}>
      {/* Who has applied waits here for the owner. */}
      <CurrentPart of={[detail]}>
        {detail.state === LoadingState.loading && <LoadingStateView />}
        {detail.state === LoadingState.failure && (
          <PageFailureView text={failure} onRetry={() => detail.startOver()} />
        )}
        {detail.data && detail.data.joinStatus !== GroupJoinStatus.alreadyJoined && (
          <Group group={detail.data} controller={controller} />
        )}
      </CurrentPart>
    </PlainPage>
  );
}

const { groupFull, groupDisbanded, groupCodeInvalid, applicationRejected, applicationSent, notJoined } =
  GroupJoinStatus;

/**
 * A status without an entry falls back to "暂不可用" in `labelOf`. `notJoined` has none because its
 * label hangs on `isPass`, too.
 */
const labels: Partial<Record<number, string>> = {
  [groupFull]: "该群已满员",
  [groupDisbanded]: "我知道了",
  [groupCodeInvalid]: "群聊码已失效",
  [applicationRejected]: "重新申请",
  [applicationSent]: "已发送申请",
};

/**
 * With `notJoined`, an `isPass` of 1 gives "申请入群" and any other number "进入群聊". A status of 4 is
 * found in `labels` and gives "重新申请".
 */
const labelOf = ({ joinStatus, isPass }: GroupApplyDetail): string =>
  joinStatus === notJoined ? (isPass === 1 ? "申请入群" : "进入群聊") : (labels[joinStatus] ?? "暂不可用");

const isOneOf = (statuses: readonly number[], { joinStatus }: GroupApplyDetail) =>
  statuses.includes(joinStatus);

function Group({ group, controller }: { group: GroupApplyDetail; controller: GroupApplyController }) {
  const isDisbanded = group.joinStatus === groupDisbanded;
  const isBusy = controller.submitting.isRunning;
  // A disbanded group counts as one to submit because its button, "我知道了", merely closes the page:
  // `submit` leaves before it sends anything. A full group, a code that is no longer valid and an
  // application already sent keep the button disabled.
  const canSubmit = isOneOf([notJoined, applicationRejected, groupDisbanded], group);
  return (
    <div className={styles.group}>
      <AppImage
        src={isDisbanded ? "assets/images/chat/chat_group.png" : group.groupLogo}
        placeholder="assets/images/chat/chat_group.png"
        width={isDisbanded ? 96 : 64}
        radius={48}
        className={isDisbanded ? styles.gone : ""}
      />
      <h2 className={styles.title}>
        {isDisbanded ? "该群已解散" : `${group.groupName}(${group.memberCount}/${group.maxNum})`}
      </h2>
      {group.joinStatus === applicationRejected && (
        <p className={styles.reason}>{controller.rejectReason || "申请被拒绝"}</p>
      )}
      <button
        type="button"
        className={styles.submit}
        data-plain={isOneOf([groupFull, groupCodeInvalid], group)}
        disabled={!canSubmit || isBusy}
        onClick={() => controller.submit()}
      >
        {isBusy ? <Spinner /> : labelOf(group)}
      </button>
    </div>
  );
}
