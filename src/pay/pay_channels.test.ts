import { expect, test } from "vitest";
import { allowDomains } from "../core/environment/own_hosts.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { startWithEmptyPages } from "../core/testing/empty_pages.ts";
import { runPayChannel } from "./pay_channels.ts";

test.each([
  ["https://pay.own.example/card", { Authorization: "t" }],
  ["https://bank.example/card", {}],
])("the page %s of a bank card hears what was ordered, and of the login %j", (href, login) => {
  startWithEmptyPages();
  allowDomains(["own.example"]);
  AppNetwork.setHeader("Authorization", "t");
  void runPayChannel({ type: 23, data: '{"payment":"p"}' }, { params: { id: 1 }, href });
  const { url, parameters } = AppRouter.stack.top!.arguments as {
    url: string;
    parameters: { header: object };
  };
  expect([url, parameters]).toMatchObject([href, { payParam: { id: 1, data: { payment: "p" } } }]);
  expect(parameters.header).toEqual(login.Authorization ? expect.objectContaining(login) : {});
});
