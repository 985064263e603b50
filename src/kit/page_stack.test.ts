import { expect, test } from "vitest";
import { PageStack, type RouteSpec } from "./page_stack.ts";
import { Unasked } from "./unasked.ts";

const page = (name: string): RouteSpec => ({ name, kind: "page", render: () => name });
const dialog = (name = ""): RouteSpec => ({ ...page(name), kind: "dialog" });

function openStack(...specs: RouteSpec[]) {
  const stack = new PageStack();
  const changes: string[] = [];
  const routes = specs.map((spec) => stack.push(spec));
  stack.changes.on(({ kind, route }) => changes.push(`${kind} ${route.name}`));
  return { stack, routes, changes, names: () => stack.routes.map(({ name }) => name).join(" ") };
}

test("a page that closes itself closes no other, and answers whoever opened it", async () => {
  const { stack, routes, changes, names } = openStack(page("main"), page("order"));
  const pageAbove = stack.push(page("match"));
  routes[1]!.close("bought");
  routes[1]!.close("again");
  expect(await routes[1]!.result).toBe("bought");
  expect(names()).toBe("main match");
  pageAbove.close();
  expect(await pageAbove.result).toBeUndefined();
  expect(changes).toEqual(["push match", "remove order", "pop match"]);
});

test("the dialogs that a page or a sheet has opened close with it, as if the user had gone back", async () => {
  const { stack, routes, changes, names } = openStack(
    page("main"),
    page("plan"),
    dialog("pay"),
    dialog("coupons"),
  );
  stack.push({ ...dialog("live begins"), standsAlone: true });
  stack.push(page("rules"));
  stack.push(dialog("zoom"));
  routes[3]!.answerWhenLeft("none");
  routes[1]!.close();
  expect(names()).toBe("main live begins rules zoom");
  expect(await Promise.all([routes[2]!.result, routes[3]!.result])).toEqual([undefined, "none"]);
  expect(changes.slice(-3)).toEqual(["remove coupons", "remove pay", "remove plan"]);
});

test("who goes elsewhere stays as long as something keeps him, and then nothing closes", () => {
  const { stack, routes, names } = openStack(page("main"), page("plan"), dialog("pay"), dialog("tip"));
  const keeping = routes[2]!.guardBack(() => false);
  const isMain = ({ name }: { name: string }) => name === "main";
  expect([stack.leaveUntil(isMain), names()]).toEqual([false, "main plan pay tip"]);
  keeping.dispose();
  routes[1]!.guardBack((way) => way === "elsewhere");
  expect([stack.leaveUntil(isMain), names()]).toEqual([true, "main"]);
});

test("what the app has asked by itself waits for its answer, wherever the user goes", () => {
  const { stack, names } = openStack(page("main"), page("room"));
  Unasked.run(() => stack.push({ ...dialog("question"), standsAlone: true }));
  stack.push(dialog("sheet"));
  stack.replace(page("next room"));
  expect(names()).toBe("main question next room");
  stack.leaveUntil(({ name }) => name === "main");
  expect(names()).toBe("main question");
});

test("a page may leave an answer for when the user goes back", async () => {
  const { stack, routes } = openStack(page("main"), page("follows"));
  routes[1]!.answerWhenLeft("changed");
  stack.back();
  expect(await routes[1]!.result).toBe("changed");
});

test.each<[what: string, change: (stack: PageStack) => unknown, left: string]>([
  ["pop", (stack) => stack.pop(), "main a b a"],
  ["popUntil takes the newest match", (stack) => stack.popUntil(({ name }) => name === "a"), "main a b a"],
  ["popUntil without a match", (stack) => stack.popUntil(() => false), "main"],
  ["replace takes dialogs with it", (stack) => stack.replace(page("c")), "main a b c"],
  ["reset", (stack) => stack.reset(page("new")), "new"],
])("%s", (_what, change, left) => {
  const { stack, names } = openStack(page("main"), page("a"), page("b"), page("a"), dialog("sheet"));
  change(stack);
  expect(names()).toBe(left);
});

test("the last page stays, whoever wants to close it", () => {
  const { stack, routes, names } = openStack(page("main"), dialog("sheet"));
  routes[0]!.close();
  stack.pop();
  stack.pop();
  stack.back();
  expect(names()).toBe("main");
});

test("a page may keep the user who goes back, but not its own code", () => {
  const { stack, routes, names } = openStack(page("main"), page("form"));
  const guard = routes[1]!.guardBack(() => false);
  stack.back();
  expect(names()).toBe("main form");
  guard.dispose();
  stack.back();
  expect(names()).toBe("main");
});
