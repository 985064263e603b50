import { beforeEach, expect, test, vi } from "vitest";
import { Controller } from "./controller.ts";
import { Emitter } from "./emitter.ts";
import { closeOpenedControllers, openController } from "./testing/open_controller.ts";

beforeEach(() => {
  vi.useFakeTimers();
});

test("what a controller started ends with it", async () => {
  const news = new Emitter<string>();
  const seen: string[] = [];
  class NewsController extends Controller {
    readonly loads = this.latest();
    override onInit() {
      this.every(1_000, () => seen.push("tick"));
      this.after(2_500, () => seen.push("late"));
      this.own(news.on((text) => seen.push(text)));
    }
    async load(reply: Promise<string>) {
      const text = await this.loads.run(() => reply);
      if (text) seen.push(text);
    }
  }
  const controller = openController(new NewsController());
  await vi.advanceTimersByTimeAsync(2_000);
  news.emit("goal");
  const loading = controller.load(Promise.resolve("reply"));
  controller.dispose();
  await loading;
  news.emit("lost");
  await vi.advanceTimersByTimeAsync(5_000);
  expect(seen).toEqual(["tick", "tick", "goal"]);
});

test("a test fails when its controller leaves a timer or a listener behind", () => {
  const news = new Emitter();
  class ForgetfulController extends Controller {
    constructor(private readonly start: () => void) {
      super();
    }
    override onInit() {
      this.start();
    }
  }
  for (const start of [() => void setInterval(() => {}, 1_000), () => void news.on(() => {})]) {
    openController(new ForgetfulController(start));
    expect(closeOpenedControllers).toThrow("ForgetfulController left something behind");
  }

  class TidyController extends Controller {}
  const tidy = openController(new TidyController());
  openController(new ForgetfulController(() => void news.on(() => {})));
  openController(new TidyController());
  expect(closeOpenedControllers).toThrow(/^ForgetfulController or TidyController left/); // the first may have since
  expect(tidy.isClosed).toBe(true);
});

test("of overlapping loads the newest counts, of overlapping actions the first", async () => {
  class TaskController extends Controller {
    loads = this.latest();
    orders = this.single();
  }
  const { loads, orders } = openController(new TaskController());
  const later = (value: string, ms: number) => () =>
    new Promise<string>((resolve) => setTimeout(() => resolve(value), ms));
  const results = Promise.all([
    loads.run(later("old", 200)),
    loads.run(later("new", 100)),
    orders.run(later("first", 100)),
    orders.run(later("second", 10)),
  ]);
  await vi.advanceTimersByTimeAsync(300);
  expect(await results).toEqual([undefined, "new", "first", undefined]);
});

test("notify redraws the named views only", () => {
  const controller = openController(new (class extends Controller {})());
  const redrawn: string[] = [];
  for (const id of ["list", "strip"]) controller.subscribe(id, () => redrawn.push(id));
  controller.notify("list");
  expect(redrawn).toEqual(["list"]);
  const version = controller.versionOf("strip");
  controller.notify();
  expect(redrawn).toEqual(["list", "list", "strip"]);
  expect(controller.versionOf("strip")).not.toBe(version);
});
