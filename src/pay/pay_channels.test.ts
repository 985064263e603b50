import { expect, test } from "vitest";
import { allowDomains } from "../core/environment/own_hosts.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import type { WebPageArguments } from "../pages/web_pages.ts";
import { runPayChannel } from "./pay_channels.ts";

test.each([
  ["https://pay.own.example/card", true],
  ["https://bank.example/card", false],
])("the card page %s hears what was ordered; and who is signed in: %s", (href, hearsLogin) => {
  startWithEmptyPages();
  allowDomains(["own.example"]);
  AppNetwork.setHeader("Authorization", "secret");
  void runPayChannel({ type: 23, data: '{"payment":"p"}' }, { params: { id: 1 }, href });
  const { url, parameters } = AppRouter.stack.top!.arguments as WebPageArguments;
  expect([url, parameters]).toMatchObject([href, { payParam: { id: 1, data: { payment: "p" } } }]);
  expect(JSON.stringify(parameters).includes("secret")).toBe(hearsLogin);
});

test.each([
  [true, "success"],
  [undefined, "unknown"], // the user has left it
  [false, "stayed"], // the phone has no app for it, as far as anybody can tell
])("a page to pay on that answers %s ends as %s", async (answer, result) => {
  startWithEmptyPages();
  const paying = runPayChannel({ type: 11, data: "code" }, { params: {}, href: "" });
  AppRouter.stack.pop(answer);
  expect(await paying).toBe(result);
});
