import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { CustomerServicePopup } from "./customer_service_popup.tsx";

test("a chat that was opened above a live room's panel goes on when the panel closes with the broadcast", async () => {
  startWithEmptyPages();
  Session.token = "t";
  const { stack } = AppRouter;
  const panel = stack.push({ name: "gifts", kind: "dialog", render: () => null });
  void CustomerServicePopup.show({ serviceId: 1 });
  await vi.waitFor(() => expect(stack.top).not.toBe(panel));
  panel.close();
  expect(stack.top?.kind).toBe("dialog");
});
