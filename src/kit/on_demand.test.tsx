import { cleanup, render, screen } from "@testing-library/react";
import { afterEach, expect, test, vi } from "vitest";
import { renewApp } from "./late_files.ts";
import { partOnDemand } from "./on_demand.tsx";

afterEach(cleanup);

test("a part whose code doesn't come stays away, and comes when its page is drawn anew", async () => {
  const renew = vi.fn(async () => {});
  renewApp.fill(renew);
  const load = vi.fn(async () => ({ text }: { text: string }) => <b>{text}</b>);
  for (let time = 0; time < 2; time++) load.mockRejectedValueOnce(new Error("no network"));
  const Part = partOnDemand(load);
  const page = (text: string) => (
    <p>
      page <Part text={text} place={<i>place</i>} />
    </p>
  );
  const { rerender, container } = render(page("one"));
  expect(container.textContent).toBe("page place");
  await expect.poll(() => container.textContent).toBe("page ");
  rerender(page("two"));
  await expect.poll(() => load.mock.calls.length).toBe(2);
  rerender(page("three"));
  await screen.findByText("three");
  expect([load.mock.calls.length, renew.mock.calls.length]).toEqual([3, 0]);
});
