import { act, render, screen } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import { PageStack } from "./page_stack.ts";
import { PageStackView, useRoute } from "./page_stack_view.tsx";

let drawn: string[];
let broken: string | null;

beforeEach(() => {
  vi.useFakeTimers();
  drawn = [];
  broken = null;
});

function NamedPage() {
  const { name } = useRoute();
  if (name === broken) throw new Error("broken");
  drawn.push(name);
  return <p>page {name}</p>;
}

function openStack() {
  const stack = new PageStack();
  const push = (name: string) => act(() => stack.push({ name, kind: "page", render: () => <NamedPage /> }));
  render(
    <PageStackView
      stack={stack}
      loading={null}
      renderFailure={(retry) => (
        <button type="button" onClick={retry}>
          retry
        </button>
      )}
    />,
  );
  const states = () =>
    [...document.querySelectorAll<HTMLElement>("[data-route]")].map(
      ({ dataset }) => `${dataset.route} ${dataset.state}`,
    );
  return { stack, push, states };
}
const settle = () => act(() => vi.advanceTimersByTimeAsync(300));

test("covered pages are kept, and drawn once", async () => {
  const { stack, push, states } = openStack();
  for (const name of ["a", "b", "c"]) {
    push(name);
    await settle();
  }
  expect(states()).toEqual(["a covered", "b covered", "c top"]);
  act(() => stack.popUntil(({ name }) => name === "a"));
  expect(states()).toEqual(["a top", "c leaving"]); // b was out of sight and has no way to go
  await settle();
  expect(states()).toEqual(["a top"]);
  expect(drawn).toEqual(["a", "b", "c"]);
});

test("a page opened while another moves out lies above it", async () => {
  const { stack, push, states } = openStack();
  push("a");
  push("b");
  await settle();
  act(() => stack.pop());
  push("c");
  expect(states()).toEqual(["a below", "b leaving", "c top"]);
  await settle();
  expect(states()).toEqual(["a covered", "c top"]);
});

test("a page that breaks leaves the others alone and can be tried again", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { push } = openStack();
  push("a");
  broken = "b";
  push("b");
  expect(screen.getByText("page a")).toBeTruthy();
  broken = null;
  act(() => screen.getByText("retry").click());
  expect(screen.getByText("page b")).toBeTruthy();
});

test("a page whose arguments can't be read breaks alone", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const { stack, push, states } = openStack();
  push("a");
  act(() =>
    stack.push({
      name: "b",
      kind: "page",
      render: () => {
        throw new TypeError("unreadable");
      },
    }),
  );
  expect(states()).toEqual(["a below", "b top"]);
  expect(screen.getByRole("button", { name: "retry" })).toBeDefined();
});
