/*
 * Plays a launch without consent: going back must neither leave "/agree" nor let the socket
 * connect. Once the agreement is stored, the same step back leads on to "/main".
 */
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { storeAgreement } from "./agreement.ts";
import { startConsentServices } from "./consent_services.ts";
import { startLaunch } from "./launch_sequence.tsx";

test("nobody passes the agreement without agreeing, also while its page is on its way", async () => {
  vi.useFakeTimers();
  const connect = vi.spyOn(AppSocketClient, "connect").mockResolvedValue();
  startWithEmptyPages();
  const launched = startLaunch();
  AppRouter.stack.back();
  // Called on purpose before consent: it has to return early, which the zero calls of `connect`
  // prove.
  startConsentServices();
  expect([AppRouter.stack.top?.name, connect.mock.calls.length]).toEqual(["/agree", 0]);
  await storeAgreement();
  AppRouter.stack.back();
  await launched;
  expect(AppRouter.stack.top?.name).toBe("/main");
});
