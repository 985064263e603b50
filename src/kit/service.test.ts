import { expect, test, vi } from "vitest";
import { Container } from "./container.ts";
import { Controller } from "./controller.ts";
import { handIn } from "./hand_in.ts";
import { Service } from "./service.ts";

test("the first who looks for a service makes it, and others share it", () => {
  class PlayerService extends Service {
    isStarted = false;
    override onInit() {
      this.isStarted = true;
    }
  }
  class PageController extends Controller {}
  expect(Container.findOrNull(PlayerService)).toBeNull();
  const service = Container.find(PlayerService);
  expect([service.isStarted, Container.find(PlayerService)]).toEqual([true, service]);
  expect(() => Container.find(PageController)).toThrow("PageController is not registered");
});

test("what nobody has handed in says so, and gives way to what somebody hands in", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const priceOf = handIn("the price list", (_name: string) => 0);
  expect([priceOf("tea"), priceOf.isFilled()]).toEqual([0, false]);
  expect(log).toHaveBeenCalledExactlyOnceWith("Nobody has handed in the price list");
  const first = priceOf.fill((name) => name.length);
  priceOf.fill(() => 7);
  first.dispose(); // the later one stays
  expect([priceOf("tea"), log.mock.calls.length]).toEqual([7, 1]);
});
