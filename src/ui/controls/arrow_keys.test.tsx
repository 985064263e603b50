import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { followArrows } from "./arrow_keys.ts";

test("the arrow keys go round among tabs, and leave those of the page alone", () => {
  const { container } = render(
    <>
      <div role="tablist">
        {["足球", "篮球", "关注"].map((name) => (
          <button key={name} type="button" role="tab">
            {name}
          </button>
        ))}
      </div>
      <button type="button">筛选</button>
    </>,
  );
  container.addEventListener("keydown", followArrows);
  const press = (key: string, modifiers = {}) => {
    fireEvent.keyDown(document.activeElement!, { key, ...modifiers });
    return document.activeElement!.textContent;
  };
  screen.getByText("足球").focus();
  expect(["ArrowLeft", "ArrowRight", "ArrowRight", "ArrowDown"].map((key) => press(key))).toEqual([
    "关注",
    "足球",
    "篮球",
    "篮球",
  ]);
  expect(press("ArrowLeft", { altKey: true })).toBe("篮球"); // the browser goes back
  screen.getByText("筛选").focus();
  expect(press("ArrowLeft")).toBe("筛选");
});
