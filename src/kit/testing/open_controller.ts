import { afterEach, expect, vi } from "vitest";
import { Container, type Type } from "../container.ts";
import type { Controller } from "../controller.ts";
import { Emitter } from "../emitter.ts";
import { Toasts } from "../toast.ts";

/** What a controller can leave behind: listeners, and timers while the clock is a fake one. Services stay by design. */
const running = () => {
  Toasts.hide(); // it belongs to nobody, and would go by itself
  return `${Emitter.listening} listeners, ${vi.isFakeTimers() ? vi.getTimerCount() : 0} timers`;
};

const opened: { controller: Controller; services: number; before: string }[] = [];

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
  let suspects: typeof opened = [];
  for (const closing of opened.splice(0).reverse()) {
    closing.controller.dispose();
    Container.closeMadeSince(closing.services);
    // What those opened later seem to have left may belong to this one.
    suspects = running() === closing.before ? [] : [...suspects, closing];
  }
  const first = suspects.at(-1);
  if (!first) return;
  const names = suspects.map(({ controller }) => controller.constructor.name).join(" or ");
  const hint = "or a service that the test made before asks again for what was lost";
  expect(running(), `${names} left something behind, ${hint}`).toBe(first.before);
}

afterEach(closeOpenedControllers);
