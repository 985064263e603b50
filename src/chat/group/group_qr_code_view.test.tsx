import { act } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Toasts } from "../../kit/toast.ts";
import { GroupQrCodeView } from "./group_qr_code_view.tsx";

test("who waits for the code of a group is told once that it got lost, however often it is asked for", async () => {
  vi.useFakeTimers();
  const calls = fakeBackend({ "/cs/app-group/getGroupQr": () => unreachable });
  const show = vi.spyOn(Toasts, "show");
  renderPage(<GroupQrCodeView groupId={5} groupName="" groupLogo="" />);
  await act(() => vi.advanceTimersByTimeAsync(100_000));
  expect(calls.length).toBeGreaterThan(2);
  expect(show.mock.calls.map(([text]) => text)).toEqual(["获取群聊码失败"]);
});
