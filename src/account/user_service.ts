import { AppConfigStore } from "../core/config/config_store.ts";
import { ResourceApi } from "../core/config/resource_api.ts";
import { optional } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { type ApiResponse, isOutcomeOpen } from "../core/net/api_response.ts";
import { DeviceIdentityStore } from "../core/net/device_identity.ts";
import { lateEndpoint } from "../core/net/late_endpoint.ts";
import { NextTry } from "../core/net/next_try.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { Container } from "../kit/container.ts";
import { Service } from "../kit/service.ts";
import { Unasked } from "../kit/unasked.ts";
import { useView } from "../kit/use_controller.tsx";
import { AppState } from "../platform/app_state.ts";
import { Loaded } from "../ui/page_states/loaded.ts";
import type { CouponModel } from "./coupons/coupon_models.ts";
import type { CouponListStatus } from "./coupons/coupons_api.ts";
import {
  forgetStoredLogin,
  isLoginMissing,
  storedLogin,
  storedUser,
  storeLogin,
  storeUser,
  whenLoginChangesElsewhere,
} from "./stored_login.ts";
import { UserInfoModel } from "./user_models.ts";

const loadMyCoupons = lateEndpoint(() =>
  import("./coupons/coupons_api.ts").then((file) => file.loadMyCoupons),
);
const fetchUserInfo = () => AppNetwork.post("/user/usr-do/userInfo", { model: optional(UserInfoModel) });

/** The signed-in user. Pages read it with `useUserService()` and are redrawn when it changes. */
export class UserService extends Service {
  user: UserInfoModel | null = null;
  /** The user's coupons: 1 those still to be used, 0 the others. */
  readonly coupons = { 0: this.couponsOf(0), 1: this.couponsOf(1) };

  /** The loads of the user's record are counted: an answer that is older than what is shown changes nothing. */
  private lastLoad = 0;
  private shownLoad = 0;
  private refreshing: Promise<boolean> | undefined;
  private readonly nextTry = this.own(new NextTry());

  get loggedIn(): boolean {
    return Session.isSignedIn;
  }

  /** How many coupons the user has used or let expire; null as long as nobody knows. */
  get couponCountStatus0(): number | null {
    return this.coupons[0].data?.length ?? null;
  }

  /** How many he can still use. */
  get couponCountStatus1(): number | null {
    return this.coupons[1].data?.length ?? null;
  }

  override onInit(): void {
    this.own(whenLoginChangesElsewhere(() => this.followOtherWindow()));
    this.own(AppState.changes.on((state) => state === "resumed" && Unasked.run(() => this.refresh())));
  }

  /** Takes up the login of the last time; the user's record follows when it has come. */
  async restoreLogin(): Promise<void> {
    const { token, userId } = storedLogin();
    Session.token = token;
    Session.userId = userId;
    this.setUser(storedUser());
    await AppNetwork.applyIdentityHeaders(token);
    this.announce();
    void this.loadUserInfo();
    if (isLoginMissing()) void this.restoreLate();
  }

  private async restoreLate(): Promise<void> {
    await StorageService.reopen();
    if (Session.isSignedIn || isLoginMissing()) return;
    await this.restoreLogin();
    this.reloadForUser();
  }

  /** Loads the user's record. A failed load keeps the one that is shown. */
  async loadUserInfo(): Promise<UserInfoModel | null> {
    const { token } = Session;
    if (token === "") return null;
    const load = ++this.lastLoad;
    this.nextTry.begin(() => this.loadUserInfo());
    const reply = await fetchUserInfo();
    // Meanwhile the user may have signed out, or somebody else in.
    if (token !== Session.token) return null;
    if (load === this.lastLoad) this.nextTry.end(reply);
    const { data: user } = reply;
    if (!user) return null;
    if (load < this.shownLoad) return this.user; // the answer to a later question was faster
    this.shownLoad = load;
    this.setUser(user);
    await storeUser(user);
    if (Session.userId === "") await this.learnId(user.id);
    return user;
  }

  /**
   * Follows what has changed elsewhere: what the user has was perhaps bought or spent in another app. Those who ask at one
   * moment, such as the return to the app, share the answer. Tells whether that has worked.
   */
  refresh(): Promise<boolean> {
    const refresh = Unasked.keep(async () => {
      this.refreshing = undefined;
      const [user] = await Promise.all([this.loadUserInfo(), this.refreshCouponCounts()]);
      return user !== null || !Session.isSignedIn;
    });
    this.refreshing ??= Promise.resolve().then(refresh);
    return this.refreshing;
  }

  /**
   * Every way of signing in ends here; the user's record follows when it has come. Binding a phone brings the same user
   * another token.
   */
  async onLoggedIn(token: string, userId: string): Promise<void> {
    if (token === "") return;
    if (Session.isSignedIn && Session.userId !== userId) await this.forget();
    Session.token = token;
    Session.userId = userId;
    await Promise.all([storeLogin({ token, userId }), AppNetwork.applyIdentityHeaders(token)]);
    if (token !== Session.token) return;
    void this.loadUserInfo();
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

  /**
   * Follows a change of the user's record on its way to the server, and tells whether it was taken. It shows at once; the
   * server's record comes after it, and tells what has become of a change whose answer was lost.
   */
  async followChange(
    saving: Promise<ApiResponse<unknown>>,
    change: Partial<UserInfoModel>,
  ): Promise<boolean> {
    const { userId } = Session;
    const reply = await saving;
    if (userId !== Session.userId) return false; // and nobody else gets it
    if (reply.success && this.user) {
      this.shownLoad = this.lastLoad + 1; // earlier answers don't know of the change
      this.setUser({ ...this.user, ...change });
    }
    if (reply.success || isOutcomeOpen(reply)) void this.loadUserInfo();
    return reply.success;
  }

  /** Loads the coupons, and with them their counts. What can't be loaded stays as it was. */
  async refreshCouponCounts(): Promise<void> {
    if (Session.isSignedIn) await Promise.all([this.coupons[1].load(), this.coupons[0].load()]);
  }

  private couponsOf(status: CouponListStatus): Loaded<CouponModel[]> {
    return this.own(
      new Loaded(
        () => loadMyCoupons(status),
        () => this.notify(),
      ),
    );
  }

  private setUser(user: UserInfoModel | null): void {
    this.user = user;
    this.notify();
  }

  /** Somebody has signed in or out in another window of the app. */
  private async followOtherWindow(): Promise<void> {
    await StorageService.reopen();
    const { token, userId } = storedLogin();
    if (token === Session.token) return;
    if (Session.isSignedIn && Session.userId !== userId) await this.forgetHere();
    await this.restoreLogin();
    this.reloadForUser();
  }

  /** Not every way of signing in tells whom it signed in. */
  private async learnId(userId: string): Promise<void> {
    Session.userId = userId;
    await storeLogin({ token: Session.token, userId });
    this.announce();
  }

  /** Nothing of the user stays, neither here nor in any other service. A slow one doesn't hold up the rest. */
  private async forget(): Promise<void> {
    await Promise.all([this.forgetHere(), forgetStoredLogin()]);
  }

  private async forgetHere(): Promise<void> {
    Session.leaving.emit();
    AppNetwork.setHeader("Authorization", ""); // before the pages hear of it and load anew
    const otherServices = Session.forgetUser();
    this.nextTry.clear();
    for (const list of Object.values(this.coupons)) list.forget();
    this.setUser(null);
    await otherServices;
  }

  private announce(): void {
    this.notify();
    Session.changes.emit();
  }

  /** The server's configuration depends on who asks. */
  private reloadForUser(): void {
    void this.refreshCouponCounts();
    void ResourceApi.fetchList("app_login");
    void Container.find(AppConfigStore).loadStartData();
  }
}

export function useUserService(): UserService {
  return useView(Container.find(UserService));
}
