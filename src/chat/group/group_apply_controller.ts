/*
 * Brings a user into a group: it loads how he stands to it, sends his application and closes the
 * page once he belongs to it. Loading runs through `fetchDetail`, which calls `leave` itself when
 * the backend answers `alreadyJoined`. An approved application therefore just loads again, while a
 * waiting or rejected one changes `joinStatus` in the detail at hand. `failure` and `rejectReason`
 * lie beside the detail and have to be set before the page draws anew.
 */
import { ApiResponse } from "../../core/net/api_response.ts";
import { envelopeMessageOr } from "../../core/net/error_text.ts";
import { Controller } from "../../kit/controller.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { applyToGroup, fetchApplyDetail, GroupApplyStatus, GroupJoinStatus } from "./group_api.ts";

const failureText = "群聊信息加载失败";

/** The way of a user into a group. */
export class GroupApplyController extends Controller {
  readonly detail = this.own(
    new Loaded(
      () => this.fetchDetail(),
      () => this.notify(),
    ),
  );
  readonly submitting = this.single();
  failure = "";
  rejectReason = "";

  /** `leave` closes the page: with the group's id once the user belongs to it. */
  constructor(
    private readonly groupId: number,
    private readonly leave: (joined?: number) => void,
  ) {
    super();
  }

  override onInit(): void {
    void this.detail.load();
  }

  /** What the button of the page does. */
  async submit(): Promise<void> {
    const { joinStatus, groupDialogId } = this.detail.data!;
    if (joinStatus === GroupJoinStatus.groupDisbanded) return this.leave();
    const applying = this.submitting.run(() => applyToGroup(groupDialogId));
    this.notify();
    const reply = await applying;
    if (!reply) return;
    // The status is text, so "0" is truthy and becomes 0, waiting. An empty one becomes -1 and
    // ends in the toast of `follow`; a bare `Number("")` would be 0 and pass for waiting.
    if (!reply.success) showToastMessage(envelopeMessageOr(reply, "申请提交失败"));
    else await this.follow(Number(reply.data.status || -1), reply.data.approveRemark.trim());
    this.notify();
  }

  private async follow(status: number, remark: string): Promise<void> {
    const { waiting, approved, rejected } = GroupApplyStatus;
    if (status === approved) return this.detail.load();
    if (status !== waiting && status !== rejected) return showToastMessage("申请状态异常，请稍后重试");
    this.rejectReason = status === rejected ? remark : "";
    const joinStatus =
      status === rejected ? GroupJoinStatus.applicationRejected : GroupJoinStatus.applicationSent;
    this.detail.change((detail) => ({ ...detail, joinStatus }));
  }

  private async fetchDetail() {
    const reply = await fetchApplyDetail(this.groupId);
    const isOfNoGroup = reply.success && reply.data.groupDialogId < 1;
    this.failure = isOfNoGroup ? "群聊数据异常" : reply.success ? "" : envelopeMessageOr(reply, failureText);
    // A successful reply with an id below 1 is made a failure here, so that the page offers a
    // retry and draws no group.
    if (isOfNoGroup) return ApiResponse.failed(reply.code, this.failure);
    if (reply.success && reply.data.joinStatus === GroupJoinStatus.alreadyJoined && !this.isClosed)
      this.leave(reply.data.groupDialogId);
    return reply;
  }
}
