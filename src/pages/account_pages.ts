import { idText, pageOpener } from "../core/navigation/page_opener.ts";

/** Answers true when somebody has signed in. What needs a user asks `Session.ensureLoggedIn()` instead. */
export const openLogin = pageOpener<void, boolean>("/login");

/**
 * Answers true when a phone is bound. Without a `userId` it is that of the user who is signed in; with one, only the login
 * leads here.
 */
export const openPhoneBinding = pageOpener<{ userId?: string }, boolean>(
  "/login/mobileBind",
  ({ userId }, isOwn) => ({ userId: (isOwn && idText(userId)) || undefined }),
);

/** Both answer true when the user has followed or left something. */
export const openMyFollows = pageOpener<void, boolean>("/my/focus");
export const openTeamPicker = pageOpener<void, boolean>("/my/focus/teamList");

export const openSettings = pageOpener<void>("/my/setting");
export const openProfile = pageOpener<void>("/my/editUser");
