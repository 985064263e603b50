/*
 * Checks that a tap shows at once, and that the value from the owner's next render replaces it,
 * even when that value hasn't changed.
 */
import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { CustomSwitch } from "./switch.tsx";

test("the switch follows a tap at once and its owner always", () => {
  const onChanged = vi.fn();
  // Each call makes a new props object, by which the switch notices a new drawing.
  const draw = (value: boolean) => <CustomSwitch label="提醒" value={value} onChanged={onChanged} />;
  const { rerender } = render(draw(false));
  const isOn = () => screen.getByRole("switch", { name: "提醒" }).getAttribute("aria-checked") === "true";

  fireEvent.click(screen.getByRole("switch"));
  expect(isOn()).toBe(true);
  expect(onChanged).toHaveBeenLastCalledWith(true);
  // False as before.
  rerender(draw(false)); // refused
  expect(isOn()).toBe(false);
  rerender(draw(true));
  expect(isOn()).toBe(true);
  fireEvent.click(screen.getByRole("switch"));
  expect(onChanged).toHaveBeenLastCalledWith(false);
});
