import { Unasked } from "../../kit/unasked.ts";
import { type AlertDialogSpec, showAlertDialog } from "./app_dialog.tsx";
import { type ConfirmSheetConfig, showConfirmSheet } from "./confirm_sheet.tsx";

/** The standard dialog, which a tap beside it closes unless it says otherwise, or the smaller card, which stays. */
type Question =
  (AlertDialogSpec & { look?: "dialog"; dismissible?: boolean }) | (ConfirmSheetConfig & { look: "card" });

/** Asks a yes or no. Who goes back without an answer has said no; who goes elsewhere is asked until he has one. */
export async function askUser(question: Question): Promise<boolean> {
  const { cancelText = "取消", confirmText = "确定" } = question;
  const standsAlone = Unasked.isRunning; // such a question isn't part of the page below
  const answer = await (question.look === "card"
    ? showConfirmSheet({ ...question, cancelText, confirmText, standsAlone })
    : showAlertDialog(question, {
        barrierDismissible: question.dismissible,
        standsAlone,
      }));
  return answer === "confirm";
}
