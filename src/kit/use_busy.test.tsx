import { fireEvent, render, screen } from "@testing-library/react";
import { act } from "react";
import { expect, test, vi } from "vitest";
import { useBusy } from "./use_busy.ts";

function Switch({ action }: { action: () => Promise<void> }) {
  const [isBusy, run] = useBusy();
  return (
    <button type="button" disabled={isBusy} onClick={() => run(action)}>
      预约
    </button>
  );
}

test("a double tap starts once, however fast the first has ended", async () => {
  vi.useFakeTimers();
  const action = vi.fn(async () => {});
  render(<Switch action={action} />);
  const tapAfter = async (ms: number) => {
    vi.advanceTimersByTime(ms);
    await act(async () => fireEvent.click(screen.getByRole("button")));
    return action.mock.calls.length;
  };
  expect([await tapAfter(0), await tapAfter(200), await tapAfter(400)]).toEqual([1, 1, 2]);
  vi.setSystemTime(Date.now() - 3_600_000); // the user has put his clock right
  expect(await tapAfter(600)).toBe(3);
});
