import { render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { DrawnInTurn } from "./drawn_in_turn.tsx";

const draw = (...names: string[]) => (
  <DrawnInTurn>
    {["A", "B", "C"].map((name) => names.includes(name) && <input key={name} aria-label={name} />)}
  </DrawnInTurn>
);

test("parts come one after the other, and stay when another comes above them", async () => {
  const { rerender } = render(draw("B", "C"));
  expect(screen.queryByLabelText("C")).toBeNull();
  const last = await screen.findByLabelText("C");
  rerender(draw("A", "B", "C"));
  screen.getByLabelText("A");
  expect(screen.getByLabelText("C")).toBe(last);
});
