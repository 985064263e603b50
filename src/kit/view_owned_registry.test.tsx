import { act, render } from "@testing-library/react";
import { StrictMode } from "react";
import { expect, test, vi } from "vitest";
import { Container } from "./container.ts";
import { Controller } from "./controller.ts";
import { PageBoundary } from "./page_boundary.tsx";
import { PageStack } from "./page_stack.ts";
import { RouteContext } from "./page_stack_view.tsx";
import { useController, ViewOwnedControllerBuilder } from "./use_controller.tsx";
import { ViewOwnedControllerRegistry } from "./view_owned_registry.ts";

class ScoreController extends Controller {
  static made = 0;
  static closed: number[] = [];
  readonly number = ++ScoreController.made;
  goals = 0;

  override onInit() {
    this.notify("score"); // while React renders
  }
  override onClose() {
    ScoreController.closed.push(this.number);
  }
  score() {
    this.goals++;
    this.notify("score");
  }
}

function Score({ tag, isShared }: { tag?: string; isShared?: boolean }) {
  const { number, goals } = useController(ScoreController, () => new ScoreController(), { tag, isShared });
  return <p>{`${number}: ${goals}`}</p>;
}

test("views with the same type and tag share a controller, which closes with the last of them", async () => {
  const page = (first: string, second: string) => (
    <StrictMode>
      <Score tag={first} />
      <Score tag={second} />
    </StrictMode>
  );
  const view = render(page("1003", "1003"));
  const first = ScoreController.made;
  expect(view.container.textContent).toBe(`${first}: 0${first}: 0`);

  act(() => Container.find(ScoreController, "1003").score());
  expect(view.container.textContent).toBe(`${first}: 1${first}: 1`);

  await act(async () => view.rerender(page("1003", "1004")));
  expect(ScoreController.closed).toEqual([]);
  await act(async () => view.rerender(page("1004", "1004")));
  expect(ScoreController.closed).toEqual([first]);
  expect(view.container.textContent).toBe(`${first + 1}: 0${first + 1}: 0`);

  await act(async () => view.unmount());
  expect(ScoreController.closed).toEqual([first, first + 1]);
  expect(Container.isRegistered(ScoreController, "1004")).toBe(false);
});

test("two open pages have a controller each, also with the same tag, unless it is shared", async () => {
  const route = { name: "league", kind: "page", render: () => null } as const;
  const stack = new PageStack();
  const numbers = (isShared: boolean) => {
    const pages = [stack.push(route), stack.push(route)].map((page) => (
      <RouteContext key={page.key} value={page}>
        <Score tag="2" isShared={isShared} />,
        <Score tag="2" isShared={isShared} />,
      </RouteContext>
    ));
    const view = render(pages);
    const numbers = view.container.textContent!.split(",").slice(0, 4).map(Number.parseFloat);
    return [new Set(numbers).size, numbers[0] === numbers[1], numbers[2] === numbers[3]];
  };
  expect([numbers(false), numbers(true)]).toEqual([
    [2, true, true],
    [1, true, true],
  ]);
});

test("an instance that somebody else put in, replaced or shared is refused", async () => {
  const look = (tag?: string, factory = () => new ScoreController()) =>
    ViewOwnedControllerRegistry.lookup(ScoreController, tag, factory);

  Container.put(ScoreController, new ScoreController());
  expect(() => look()).toThrow("ScoreController 必须由 ViewOwnedControllerBuilder 创建");
  Container.delete(ScoreController);

  const owned = look("a");
  expect(() => look("b", () => owned)).toThrow("ScoreController(b) 不能复用 ScoreController(a) 的实例");
  Container.put(ScoreController, new ScoreController(), "a");
  expect(() => look("a")).toThrow("ScoreController(a) 已被其他实例替换");
  Container.delete(ScoreController, "a");
  expect(() => look("a")).toThrow("ScoreController(a) 的注册状态已失效");
});

test("a page whose controller can't start shows that, and starts when it is tried again", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  let isBroken = true;
  class BrokenController extends Controller {
    override onInit() {
      if (isBroken) throw new Error("no network");
    }
  }
  const view = render(
    <PageBoundary
      render={() => (
        <ViewOwnedControllerBuilder
          type={BrokenController}
          factory={() => new BrokenController()}
          builder={() => "started"}
        />
      )}
      loading="loading"
      renderFailure={(retry) => (
        <button type="button" onClick={retry}>
          failed
        </button>
      )}
    />,
  );
  expect(view.container.textContent).toBe("failed");
  isBroken = false;
  act(() => view.getByText("failed").click());
  expect(view.container.textContent).toBe("started");
});

test("the builder draws from its controller", async () => {
  const view = render(
    <ViewOwnedControllerBuilder
      type={ScoreController}
      id="score"
      factory={() => new ScoreController()}
      builder={({ goals }) => <b>{goals}</b>}
    />,
  );
  act(() => Container.find(ScoreController).score());
  expect(view.container.textContent).toBe("1");
  await act(async () => view.unmount());
});
