import { afterEach, expect, vi } from "vitest";
import { Container, type Type } from "../container.ts";
import type { Controller } from "../controller.ts";
import { Emitter } from "../emitter.ts";
import { Toasts } from "../toast.ts";

/** What a controller can leave behind: listeners, and timers while the clock is a fake one. Services stay by design. */
const running = () => {
  Toasts.hide(); // it belongs to nobody, and would go by itself
  return { listeners: Emitter.listening, timers: vi.isFakeTimers() ? vi.getTimerCount() : 0 };
};

const opened: { controller: Controller; services: number; before: ReturnType<typeof running> }[] = [];

/**
 * Opens a controller for a test. After the test it is closed, and the test fails when it left a timer or a listener
 * behind. With a type it is also put into the container.
 */
export function openController<T extends Controller>(controller: T, type?: Type<T>, tag?: string): T {
  opened.push({ controller, services: Container.made.length, before: running() });
  if (type) Container.put(type, controller, tag);
  else controller.init();
  controller.ready();
  return controller;
}

export function closeOpenedControllers(): void {
  for (const { controller, services, before } of opened.splice(0).reverse()) {
    controller.dispose();
    Container.closeMadeSince(services);
    const { name } = controller.constructor;
    const hint = "or a service that the test made before asks again for what was lost";
    expect(running(), `${name} left something behind, ${hint}`).toEqual(before);
  }
}

afterEach(closeOpenedControllers);
