import { UserService } from "../../account/user_service.ts";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable } from "../../kit/disposable.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { hideKeyboard } from "../../platform/keyboard.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { InAppPurchaseService } from "../in_app_purchase_service.ts";
import { showPaySheet } from "../show_pay_sheet.tsx";
import type { RechargeProduct } from "./recharge_products.ts";

const usualTips = "赛澜汇非购彩平台，一经充值成功，只可用于购买平台内容付费服务，不支持提现、购彩等操作；";

/** Lets an edit through that leaves nothing or a whole number from 1 to 9999. */
export const isRechargeAmount = (text: string): boolean => text === "" || /^[1-9]\d{0,3}$/.test(text);

export class RechargeController extends Controller {
  selectedProduct: RechargeProduct | null = null;
  agreementAccepted = true;
  customAmount = "";
  couldNotLoad = false;

  readonly scroll = new ScrollController();
  /** Money may come in long after a payment, or from another phone. */
  readonly balance = this.own(new KeptCurrent(() => this.users.loadUserInfo(), { freshMs: 0 }));
  private readonly users = Container.find(UserService);
  private readonly purchases = Container.find(InAppPurchaseService);
  private readonly recharges = this.single();

  get products(): readonly RechargeProduct[] {
    return this.purchases.products;
  }

  get tips(): string {
    return Container.find(AppConfigStore).findResource("recharge_tips")?.content || usualTips;
  }

  override onInit(): void {
    this.own(this.scroll.userScrolls.on(hideKeyboard));
    this.own(disposable(this.purchases.subscribe("", () => this.notify())));
    void this.users.loadUserInfo();
    void this.purchases.restoreReceipts();
    if (this.products.length === 0) void this.loadProducts();
  }

  async loadProducts(): Promise<void> {
    this.couldNotLoad = false;
    this.notify();
    this.couldNotLoad = !(await this.purchases.loadRechargeProducts());
    this.notify();
  }

  /** After a failure: an expired login may be its reason. */
  async retryProducts(): Promise<void> {
    if (await Session.ensureLoggedIn()) await this.loadProducts();
  }

  toggleAgreement(): void {
    this.agreementAccepted = !this.agreementAccepted;
    this.notify();
  }

  enterAmount(text: string): void {
    const amount = text.replace(/^[^\d.]+|[\s,]|[^\d.]+$/g, ""); // of "100元", too, but "充20送5" isn't 205
    if (isRechargeAmount(amount)) this.customAmount = amount;
    else showToastMessage("请输入1-9999的数字");
    this.notify();
  }

  buyProduct(product: RechargeProduct): Promise<unknown> {
    return this.recharges.run(async () => {
      if (!(await this.ensureAgreed())) return;
      this.selectProduct(product);
      await this.recharge(product.payAmt, product);
    });
  }

  buyCustomAmount(): Promise<unknown> {
    return this.recharges.run(async () => {
      if (!(await this.ensureAgreed())) return;
      if (this.customAmount === "") showToastMessage("请输入要充值的金额");
      else await this.recharge(Number(this.customAmount));
    });
  }

  private async recharge(amount: number, product?: RechargeProduct): Promise<void> {
    const result = await showPaySheet([], {
      type: "recharge",
      price: amount,
      gold: product?.gold || undefined,
      params: { payAmt: amount, ...(product && { itemId: product.id }), toBuy: 0 },
    });
    if (result === "success") showToastMessage("充值成功");
    this.selectProduct(null);
  }

  private selectProduct(product: RechargeProduct | null): void {
    this.selectedProduct = product;
    this.notify();
  }

  /** True once the user has agreed, if need be to a question. */
  private async ensureAgreed(): Promise<boolean> {
    hideKeyboard();
    if (this.agreementAccepted) return true;
    const agrees = await askUser({
      look: "card",
      title: "提示",
      content: "我已阅读并同意《用户充值协议》",
      cancelText: "不同意",
      confirmText: "同意并继续",
    });
    if (!agrees) return false;
    if (!this.agreementAccepted) this.toggleAgreement();
    return true;
  }
}
