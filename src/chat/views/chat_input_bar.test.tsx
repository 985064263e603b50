import { act, fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { openServiceChat } from "../../pages/chat_pages.ts";
import { ServiceChatController } from "../service/service_chat_controller.ts";
import { ChatInputBar } from "./chat_input_bar.tsx";

test("the panel closes once the user leaves the field, but not because another window lies in front of it", async () => {
  vi.useFakeTimers();
  fakeBackend({ "/cs/app-dialog/list": () => unreachable });
  const chat = openController(new ServiceChatController(openServiceChat.read({ serviceId: 3 })));
  render(<ChatInputBar chat={chat} />);
  const field = screen.getByRole("textbox");
  const focused = vi.spyOn(document, "activeElement", "get").mockReturnValue(field);
  fireEvent.click(screen.getByRole("button", { name: "更多功能" }));
  const isOpenAfterBlur = async () => {
    fireEvent.blur(field);
    await act(() => vi.advanceTimersByTimeAsync(1_000));
    return screen.queryByText("相册") !== null;
  };
  expect(await isOpenAfterBlur()).toBe(true); // the page still has the focus there
  focused.mockReturnValue(document.body);
  expect(await isOpenAfterBlur()).toBe(false);
});
