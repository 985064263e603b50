import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { recordFollowSheetClosed } from "../../core/pop_ups/follow_history.ts";
import { showHomeExpertAlert } from "../../expert/suggested/home_expert_alert.tsx";
import { fetchSuggestedExperts } from "../../expert/suggested/suggested_experts_api.ts";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { Unasked } from "../../kit/unasked.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { UpdateManager } from "../../update/update_manager.ts";
import { type PopUp, type SnoozeRule, snoozeRuleOf } from "./pop_ups.ts";
import { showPopupImageDialog } from "./popup_image_dialog.tsx";

interface PopUpResult {
  /** Counts as a showing from now on. */
  isShown: boolean;
  snooze: SnoozeRule | null;
  /** The one that the user wants to follow. */
  followed: PopUp | null;
}

const notShown: PopUpResult = { isShown: false, snooze: null, followed: null };

/** Shows pop-ups of one priority together, and is done when they are closed. They belong to the tab that is open. */
export async function showPopUp(group: readonly PopUp[]): Promise<PopUpResult> {
  const first = group[0]!;
  const isStillHere = AppRouter.markPlace();
  if (first.kind === "update") return Unasked.run(showUpdate);
  if (first.kind === "focus") return showFollowSheet(first, isStillHere);
  if (first.kind === "vip" && first.image === "") return Unasked.run(() => showEndOfMembership(first));

  const images = group.filter(({ image }) => image !== "");
  const arrived = await Promise.all(images.map(({ image }) => hasArrived(image)));
  const items = images.filter((_, index) => arrived[index]);
  if (items.length === 0 || !isStillHere()) return notShown;
  const { tapped, snooze } = await Unasked.run(() => showPopupImageDialog(items, snoozeRuleOf(first)));
  return { isShown: true, snooze, followed: tapped ?? null };
}

const picturePatienceMs = 10_000;

/** A dialog without its picture would only be in the way. */
async function hasArrived(address: string): Promise<boolean> {
  const picture = new Image();
  picture.src = address;
  const arriving = picture.decode().then(
    () => true,
    () => false,
  );
  return (await Promise.race([arriving, pause(picturePatienceMs)])) ?? false;
}

async function showUpdate(): Promise<PopUpResult> {
  const updates = Container.find(UpdateManager);
  const isForced = (updates.offer?.force ?? 0) > 0;
  const wasAsked = await updates.offerUpdate();
  return { ...notShown, isShown: wasAsked && !isForced }; // a forced one comes at every start
}

/** Proposes experts to follow. It keeps its own history, with the interval that the user chose. */
async function showFollowSheet(popUp: PopUp, isStillHere: () => boolean): Promise<PopUpResult> {
  const { data: experts } = await fetchSuggestedExperts();
  if (!experts?.length || !isStillHere()) return notShown;
  await recordFollowSheetClosed(await Unasked.run(() => showHomeExpertAlert(experts, snoozeRuleOf(popUp))));
  return notShown;
}

async function showEndOfMembership(popUp: PopUp): Promise<PopUpResult> {
  const end = formatDateWithToday(Container.find(UserService).user?.vipEndTime, "yyyy/MM/dd");
  const agrees = await askUser({
    title: "会员即将到期",
    content: `您的会员将于${end}到期，续费后可继续享受会员权益。`,
    confirmText: "立即续费",
    cancelText: "暂不续费",
  });
  return { isShown: true, snooze: null, followed: agrees ? popUp : null };
}
