/*
 * Puts the question to the user and returns what askUser gives.
 */
import { askUser } from "../../ui/dialogs/ask_user.ts";

export const askToMarkRead = () =>
  askUser({
    look: "card",
    content: "将未读消息标为已读?",
  });
