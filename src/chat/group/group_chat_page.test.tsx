/*
 * Tests the sheet behind "更多" on the rendered page, with a backend whose answers the test releases
 * when it likes.
 */
import { act, fireEvent, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { openGroupChat, openGroupNotice } from "../../pages/chat_pages.ts";
import { GroupChatPage } from "./group_chat_page.tsx";

test("更多 counts no members before they have come, and leads to what has come since it was opened", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  renderPage(<GroupChatPage {...openGroupChat.read({ groupId: 5 })} />);
  const tap = (name: string) => act(async () => fireEvent.click(screen.getByRole("button", { name })));
  // No record has come yet, so the entry must read "群成员" without a number, not with a count of 0.
  await tap("更多");
  screen.getByRole("button", { name: "群成员" });
  // The answer arrives while the sheet is open. Its entries stay as they were, but the notice
  // handed on must be the new one; the count shows when the sheet is opened again.
  await act(() => answer("info", { memberList: [{ memberId: "1" }], notice: "周六见" }));
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  await tap("群公告");
  expect(push).toHaveBeenCalledWith(openGroupNotice.path, { notice: "周六见" });
  await tap("更多");
  screen.getByRole("button", { name: "群成员（1）" });
});
