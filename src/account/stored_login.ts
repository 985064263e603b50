import { type Infer, record, text } from "../core/json/schema.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import type { Disposable } from "../kit/disposable.ts";
import { randomUuid } from "../platform/random_uuid.ts";
import { UserInfoModel } from "./user_models.ts";

/** One entry, so that a token never stands beside somebody else's id. */
const Login = record({ token: text, userId: text });
type Login = Infer<typeof Login>;

const loginKey = "token";
const userKey = "userInfo";

/**
 * A stored login counts only with this mark among the preferences. It can be taken away also when the keychain can't be
 * written, and other windows hear of it.
 */
const markKey = "login_mark";

const isMarked = () => StorageService.getString(markKey) !== "";

export function storedLogin(): Login {
  return (isMarked() && StorageService.readModel(loginKey, Login)) || { token: "", userId: "" };
}

/** Whether there is a login that the keychain has not given out: it may only have been slow. */
export const isLoginMissing = () => isMarked() && storedLogin().token === "";

/** Null when there is none, or it belongs to somebody else. */
export function storedUser(): UserInfoModel | null {
  const user = StorageService.readModel(userKey, UserInfoModel);
  return user?.id === storedLogin().userId ? user : null;
}

export async function storeLogin(login: Login): Promise<void> {
  const isStored = await StorageService.writeJson(loginKey, login);
  if (login.token !== Session.token) return; // signed out meanwhile
  if (isStored) await StorageService.setString(markKey, randomUuid());
  else await StorageService.remove(markKey);
}

export async function storeUser(user: UserInfoModel): Promise<void> {
  await StorageService.writeJson(userKey, UserInfoModel.toJson(user));
}

export async function forgetStoredLogin(): Promise<void> {
  const keys = [markKey, loginKey, userKey];
  await Promise.all(keys.map((key) => StorageService.remove(key)));
}

export const whenLoginChangesElsewhere = (listener: () => void): Disposable =>
  StorageService.changedElsewhere.on((key) => {
    if (key === markKey) listener();
  });
