import { UserService } from "../account/user_service.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { Wanted } from "../core/net/wanted.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { Emitter } from "../kit/emitter.ts";
import { Service } from "../kit/service.ts";
import { showToastMessage } from "../kit/toast.ts";
import { type StorePurchase, StorePurchases } from "../platform/store_purchases.ts";
import { showLoadingOverlay } from "../ui/overlay/loading_overlay.tsx";
import { type Receipt, receiptOfStore, StoredReceipts } from "./receipts.ts";
import { fetchRechargeProducts, type RechargeProduct } from "./recharge/recharge_products.ts";

const verifyReceipt = ({ orderId, text }: Receipt) =>
  AppNetwork.post("/user/app-pay/ios/notify", {
    data: { receiptDate: text, orderId },
    encrypted: false,
    showToast: false,
  });

const storeFailure = ApiResponse.failed(-9999, "支付失败", "支付失败");

/** Brings what was paid in the phone's app store to the backend, which credits the diamonds for the receipt. */
export class InAppPurchaseService extends Service {
  /** The packages of diamonds, as they were last loaded. */
  products: readonly RechargeProduct[] = [];
  /** How purchases of the store have ended. */
  readonly results = new Emitter<ApiResponse<unknown>>();
  private readonly restores = this.single();
  private readonly packages = this.own(
    new Wanted(fetchRechargeProducts, (products) => {
      this.products = products;
      this.notify();
    }),
  );

  override onInit(): void {
    this.own(
      StorePurchases.updates.on((purchases) => {
        for (const purchase of purchases) void this.handlePurchaseUpdate(purchase);
      }),
    );
    // Whoever has signed in may have receipts left.
    this.own(Session.changes.on(() => this.startForUser()));
    this.startForUser();
  }

  private startForUser(): void {
    void this.restoreReceipts();
    void this.loadRechargeProducts();
  }

  /** False when they could not be loaded: the known ones stay. */
  async loadRechargeProducts(): Promise<boolean> {
    if (!Session.isSignedIn) return false;
    const reply = await this.packages.load();
    return reply?.success ?? true;
  }

  /** Verifies the receipts that are left from earlier. */
  async restoreReceipts(): Promise<void> {
    if (!Session.isSignedIn) return;
    await this.restores.run(async () => {
      const { userId } = Session;
      const receipts = StoredReceipts.mine();
      for (const receipt of receipts) {
        if (userId !== Session.userId) return; // the next user would get the diamonds
        const { success } = await verifyReceipt(receipt);
        if (success) await StoredReceipts.remove(receipt);
      }
      if (receipts.length > 0) void Container.find(UserService).loadUserInfo();
    });
  }

  async handlePurchaseUpdate(purchase: StorePurchase): Promise<void> {
    // A parent may have to allow it first: that can take days.
    if (purchase.status === "pending") return showToastMessage("支付中");
    if (purchase.status === "error") this.results.emit(storeFailure);
    const isPaid = purchase.status === "purchased" || purchase.status === "restored";
    if (isPaid && !(await this.redeem(purchase.receipt))) return; // the store delivers it again
    if (purchase.awaitsCompletion) await StorePurchases.complete(purchase);
  }

  /** False when a full phone could lose the receipt before it is verified. */
  private async redeem(text: string): Promise<boolean> {
    const receipt = receiptOfStore(text);
    const isStored = await StoredReceipts.add(receipt);
    const loading = showLoadingOverlay({ status: "验证票据", mask: "transparent" });
    const reply = await verifyReceipt({ ...receipt, orderId: "" });
    loading.dispose();
    if (reply.success) {
      await StoredReceipts.remove(receipt);
      showToastMessage("充值成功");
    }
    void Container.find(UserService).refresh();
    this.results.emit(reply);
    return reply.success || isStored;
  }
}
