import { act, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { FloatingLayer } from "./floating_layer.tsx";
import { dismissLoadingOverlay, showLoadingOverlay, showLoadingWhile } from "./loading_overlay.tsx";

test("work that ends takes away its own notice and no other", async () => {
  vi.useFakeTimers();
  render(<FloatingLayer />);
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  const workFor = (ms: number) => showLoadingWhile(new Promise((resolve) => setTimeout(resolve, ms)));

  workFor(200);
  await pass(250);
  expect(screen.queryByText("加载中")).toBeNull();

  workFor(500);
  await pass(400);
  expect(screen.queryByText("加载中")).not.toBeNull();
  act(() => {
    showLoadingOverlay({ status: "撤回中..." });
  });
  expect(screen.queryByText("加载中")).toBeNull();
  await pass(200);
  expect(screen.queryByText("撤回中...")).not.toBeNull();
  act(() => dismissLoadingOverlay());
  expect(screen.queryByText("撤回中...")).toBeNull();
});
