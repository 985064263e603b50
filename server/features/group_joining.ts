import encodeQR from "qr";
import { drawing } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { type Group, memberOf } from "./chat_groups.ts";
import { originOf } from "./config.ts";

/** How somebody stands to a group that he wants to join; codes of the protocol. */
const JoinStatus = { full: 1, disbanded: 2, rejected: 4, joined: 5, sent: 6, notJoined: 7 } as const;
/** What has become of an application; codes of the protocol. */
const Application = { waiting: 0, approved: 1, rejected: 2 } as const;

const approvalMs = 20_000;

/** The ways into the groups: their codes, and what the owner says. He agrees after a while, to the second application. */
export function groupJoining(backend: Backend, findGroup: (id: unknown) => Group): void {
  /** How often each user has applied to a group. */
  const applications = new Map<string, number>();

  const statusOf = (group: Group, userId: string): number => {
    if (group.isDisbanded) return JoinStatus.disbanded;
    if (group.members.some(({ id }) => id === userId)) return JoinStatus.joined;
    if (group.members.length >= group.most) return JoinStatus.full;
    const times = applications.get(`${group.id} ${userId}`) ?? 0;
    return times === 0 ? JoinStatus.notJoined : times === 1 ? JoinStatus.rejected : JoinStatus.sent;
  };

  backend.on("/cs/app-group-dialog-apply/detail", ({ groupDialogId }, caller) => {
    const group = findGroup(groupDialogId);
    return {
      groupDialogId: group.id,
      groupName: group.name,
      groupLogo: "",
      isPass: Number(group.needsApproval ?? false),
      joinStatus: statusOf(group, backend.member(caller).id),
      maxNum: group.most,
      memberCount: group.members.length,
    };
  });

  backend.on("/cs/app-group-dialog-apply/apply", ({ groupDialogId }, caller) => {
    const user = backend.member(caller);
    const group = findGroup(groupDialogId);
    const join = () => group.members.push(memberOf(user));
    if (!group.needsApproval) {
      join();
      return { status: Application.approved };
    }
    const key = `${group.id} ${user.id}`;
    const times = (applications.get(key) ?? 0) + 1;
    applications.set(key, times);
    if (times === 1) return { status: Application.rejected, approveRemark: "请先完善昵称和头像" };
    if (times === 2) backend.after(approvalMs, join);
    return { status: Application.waiting };
  });

  backend.on("/cs/app-group/getGroupQr", ({ groupId }, caller) => {
    const { id } = findGroup(groupId);
    const address = `${originOf(caller)}/kefu/apply-${id}`;
    return { qrUrl: `${originOf(caller)}/demo/code.svg?text=${encodeURIComponent(address)}` };
  });
  backend.serve("/demo/code.svg", (query) => {
    const code = encodeQR(query.get("text") ?? "", "svg");
    return drawing(code.replace("<svg ", '<svg width="414" height="414" style="background:#fff" '));
  });
}
