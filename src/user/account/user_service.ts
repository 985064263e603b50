import { AppConfigStore } from "../../core/config/config_store.ts";
import { ResourceApi } from "../../core/config/resource_api.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { DeviceIdentityStore } from "../../core/net/device_identity.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { useView } from "../../kit/use_controller.tsx";
import { UserInfoModel } from "./user_models.ts";

const tokenKey = "token";
const userKey = "userInfo";

const fetchUserInfo = () => AppNetwork.post("/user/usr-do/userInfo", { model: UserInfoModel });

/** The signed-in user. Pages read it with `useUserService()` and are redrawn when it changes. */
export class UserService extends Controller {
  user: UserInfoModel | null = null;
  /** The user's coupons, by their status. */
  couponCountStatus0 = 0;
  couponCountStatus1 = 0;

  get loggedIn(): boolean {
    return Session.isSignedIn;
  }

  /** Takes up the login of the last time; the user's record follows when it has come. */
  async restoreLogin(): Promise<void> {
    Session.token = StorageService.getString(tokenKey);
    this.setUser(Session.isSignedIn ? this.storedUser() : null);
    await AppNetwork.applyIdentityHeaders(Session.token);
    if (Session.isSignedIn) void Container.find(AppConfigStore).shareDomains.refresh("", true);
    this.announce();
    void this.loadUserInfo();
  }

  /** Loads the user's record. A failed load keeps the one that is shown. */
  async loadUserInfo(): Promise<UserInfoModel | null> {
    const token = Session.token;
    if (token === "") return null;
    const reply = await fetchUserInfo();
    // Meanwhile the user may have signed out, or somebody else in.
    if (token !== Session.token || !reply.data) return null;
    this.setUser(reply.data);
    await StorageService.writeJson(userKey, UserInfoModel.toJson(reply.data));
    return reply.data;
  }

  /** Every way of signing in ends here. Binding a phone brings the same user another token. */
  async onLoggedIn(token: string, userId = ""): Promise<void> {
    if (token === "") return;
    if (Session.isSignedIn && Session.userId !== userId) await this.forget();
    Session.token = token;
    Session.userId = userId; // the record may be long in coming
    await Promise.all([StorageService.setString(tokenKey, token), AppNetwork.applyIdentityHeaders(token)]);
    await this.loadUserInfo();
    if (token !== Session.token) return;
    this.announce();
    this.reloadForUser();
  }

  async logout(): Promise<void> {
    if (!Session.isSignedIn) return;
    await this.forget();
    await DeviceIdentityStore.forgetUuid();
    await AppNetwork.applyIdentityHeaders(Session.token); // the next user may have been quick
    this.announce();
    this.reloadForUser();
  }

  /** Shows at once what the user has just changed; the server's record follows. */
  async applyChange(change: Partial<UserInfoModel>): Promise<void> {
    if (this.user) this.setUser({ ...this.user, ...change });
    await this.loadUserInfo();
  }

  setCouponCounts(status0: number, status1: number): void {
    this.couponCountStatus0 = status0;
    this.couponCountStatus1 = status1;
    this.notify("user");
  }

  private setUser(user: UserInfoModel | null): void {
    this.user = user;
    Session.userId = user?.id ?? "";
    this.notify("user");
  }

  private storedUser(): UserInfoModel | null {
    try {
      const stored = StorageService.readJsonMap(userKey);
      return stored && UserInfoModel.fromJson(stored);
    } catch {
      return null; // written by an older version
    }
  }

  /** Nothing of the user stays, neither here nor in any other service. A slow one doesn't hold up the rest. */
  private async forget(): Promise<void> {
    AppNetwork.setHeader("Authorization", ""); // before the pages hear of it and load anew
    const otherServices = Session.forgetUser();
    this.setUser(null);
    this.setCouponCounts(0, 0);
    await Promise.all([otherServices, StorageService.remove(tokenKey), StorageService.remove(userKey)]);
  }

  private announce(): void {
    this.notify("user");
    Session.changes.emit();
  }

  /** The server's configuration depends on who asks. */
  private reloadForUser(): void {
    const config = Container.find(AppConfigStore);
    void config.shareDomains.refresh("", true);
    void ResourceApi.fetchList("app_login");
    void config.loadStartData();
  }
}

export function useUserService(): UserService {
  return useView(Container.find(UserService), "user");
}
