import { anyAsInt, anyAsText, type Infer, int, record } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** How the user stands to a group that he wants to join, as the backend numbers it. */
export const GroupJoinStatus = {
  groupFull: 1,
  groupDisbanded: 2,
  groupCodeInvalid: 3,
  applicationRejected: 4,
  alreadyJoined: 5,
  applicationSent: 6,
  notJoined: 7,
} as const;

export const GroupApplyDetail = record({
  groupDialogId: anyAsInt,
  groupLogo: anyAsText,
  groupName: anyAsText,
  /** 1 when the owner has to agree. */
  isPass: int,
  /** See `GroupJoinStatus`. */
  joinStatus: anyAsInt,
  maxNum: int,
  memberCount: int,
});
export type GroupApplyDetail = Infer<typeof GroupApplyDetail>;

/** What has become of an application, as the backend numbers it. */
export const GroupApplyStatus = { waiting: 0, approved: 1, rejected: 2 } as const;

const GroupApplyResult = record({ approveRemark: anyAsText, status: anyAsText });

export const fetchApplyDetail = (groupDialogId: number) =>
  AppNetwork.post("/cs/app-group-dialog-apply/detail", {
    model: GroupApplyDetail,
    data: { groupDialogId },
    encrypted: false,
    showToast: false,
  });

export const applyToGroup = (groupDialogId: number) =>
  AppNetwork.post("/cs/app-group-dialog-apply/apply", {
    model: GroupApplyResult,
    data: { groupDialogId },
    encrypted: false,
    showToast: false,
  });

export const fetchGroupQr = (groupId: number) =>
  AppNetwork.post("/cs/app-group/getGroupQr", {
    model: record({ qrUrl: anyAsText }),
    data: { groupId },
    encrypted: false,
  });
