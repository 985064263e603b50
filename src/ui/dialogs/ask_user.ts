import { type AlertDialogSpec, showAlertDialog } from "./app_dialog.tsx";
import { type ConfirmSheetConfig, showConfirmSheet } from "./confirm_sheet.tsx";

/** The standard dialog, which a tap beside it closes unless it says otherwise, or the smaller card, which stays. */
type Question =
  | (AlertDialogSpec & { look?: "dialog"; dismissible?: boolean; standsAlone?: boolean })
  | (ConfirmSheetConfig & { look: "card" });

/** Asks a yes or no. Who goes back without an answer has said no. */
export async function askUser(question: Question): Promise<boolean> {
  const { cancelText = "取消", confirmText = "确定" } = question;
  const answer = await (question.look === "card"
    ? showConfirmSheet({ ...question, cancelText, confirmText })
    : showAlertDialog(question, {
        barrierDismissible: question.dismissible,
        standsAlone: question.standsAlone,
      }));
  return answer === "confirm";
}
