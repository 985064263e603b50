import type { Page } from "playwright-core";
import { askBackend, askDemo, demo } from "./app.ts";
import { onTop } from "./steps.ts";

/** The demo's users: one with a past and diamonds, one without either. */
export const regular = "13800000001";
export const newcomer = "13800000002";

interface Books {
  diamonds: number;
  points: number;
  orders: number;
}

/** What the backend has in its books about a user. */
export const books = async (phone: string) => (await askDemo("books"))[phone] as unknown as Books;

interface Plan {
  planId: number;
  price: string;
  points: number;
  activityId: number;
  isCanPay: number;
  startCountdown: number;
}

/** A plan that is for sale and whose match is far enough away. In quiet weeks it may come out only some hours later. */
export async function findPlan(fits: (plan: Plan) => boolean): Promise<Plan> {
  const query = { data: {}, page: 1, pageSize: 500 };
  for (let hour = 0; hour < 48; hour++) {
    const plans = await askBackend<Plan[]>("/plan/app-plan-do/lastPlanHot", query);
    const plan = plans.find((plan) => plan.isCanPay === 1 && plan.startCountdown > 600 && fits(plan));
    if (plan) return plan;
    await demo("clock", { minutes: 60 });
  }
  throw new Error("No such plan comes out within two days");
}

/** When the pay sheet has everything that it needs. */
export const seePaySheet = (page: Page) =>
  onTop(page)
    .getByText(/^余额[\d.]+钻/)
    .waitFor();

export const amountToPay = async (page: Page) =>
  Number(/支付\s+([\d.]+)/.exec(await onTop(page).innerText())![1]);

export const confirmPayment = (page: Page) => onTop(page).getByRole("button", { name: "确认支付" }).tap();
