/*
 * Runs `ChatDraft` together with the real sending code against a fake backend, a fake room and
 * fake timers. Each test starts with `write`, which leaves a text in the field, then sends it and
 * looks at the field, the calls, the toasts or the room's lines. Most let six seconds pass, more
 * than the five for which a message of unknown outcome waits for its echo.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../../account/user_models.ts";
import { UserService } from "../../account/user_service.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { ChatDraft } from "./chat_draft.ts";

const path = "/plan/app-live/chat";
const toasts: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  // The array is shared by all tests, so what an earlier one showed has to go.
  toasts.length = 0;
  vi.spyOn(Toasts, "show").mockImplementation((text) => void toasts.push(text));
});

/**
 * Puts user and backend in place before anything can be sent. Unless told otherwise the server
 * accepts, and the user is of type 1; type 0 is a visitor, whom the sending code turns away
 * without a request.
 */
function write(text: string, reply = accept() as typeof unreachable, userType = 1) {
  Container.put(UserService, new UserService()).user = UserInfoModel.create({ type: userType });
  const calls = fakeBackend({ [path]: () => reply });
  const { live, hear } = fakeLive();
  const draft = openController(new ChatDraft(live));
  draft.write(text);
  return { draft, calls, hear, live };
}

// `send` answers before the server does. "又" is written while the request is under way and has to
// survive it, as a message that was taken is not put back.
test("a message leaves the field at once, and names the newest line that was seen", async () => {
  const { draft, calls } = write("进了！");
  expect([draft.send("input_submit"), draft.text]).toEqual([true, ""]);
  draft.write("又");
  await vi.advanceTimersByTimeAsync(6_000);
  expect(calls).toEqual([[path, { id: 5, message: "进了！", chatId: 40 }]]);
  expect(draft.text).toBe("又");
});

// No echo is heard in either case. While connected, the line is left to the room's own repetition,
// since adding it here would show it twice; while reconnecting, it is built from the user's own id
// and name.
test.each([
  ["connected", []],
  ["reconnecting", [["进了！", "7", "老周"]]],
] as const)(
  "a line that was taken shows by itself only where nobody can repeat it: %s",
  async (state, shown) => {
    const { draft, live } = write("进了！");
    Container.find(UserService).user!.name = "老周";
    vi.spyOn(AppSocketClient, "state", "get").mockReturnValue(state);
    draft.send("input_submit");
    await vi.advanceTimersByTimeAsync(0);
    const lines = vi.mocked(live.messages.addOwn).mock.calls;
    expect(lines.map(([{ message, userId, userName }]) => [message, userId, userName])).toEqual(shown);
  },
);

// The unreachable case comes back only after the five seconds without an echo, the other two
// without that wait. In each, "进了！" goes in front of "又进了！".
test.each([
  ["is refused", refuse("您已被禁言"), 1],
  ["can't be sent", unreachable, 1],
  ["comes from a visitor", accept() as typeof unreachable, 0],
])("a message that %s comes back, before what was written since", async (_, reply, userType) => {
  const { draft } = write("进了！", reply, userType);
  draft.send("input_suffix");
  draft.write("又进了！");
  await vi.advanceTimersByTimeAsync(6_000);
  expect(draft.text).toBe("进了！又进了！");
});

// Both lines come two seconds in, while the echo is still awaited. The one from user 8 has the
// same text but another writer and doesn't count; the one from user 7, the sender, does. So
// nothing returns to the field and no failure is shown.
test("a message whose reply was lost isn't offered again when the room repeats it", async () => {
  const { draft, hear } = write("进了！", unreachable);
  draft.send("input_suffix");
  await vi.advanceTimersByTimeAsync(2_000);
  hear({ userId: "8", message: "进了！" });
  hear({ userId: "7", message: "进了！" });
  await vi.advanceTimersByTimeAsync(6_000);
  expect([draft.text, toasts]).toEqual(["", []]);
});

// The check comes before the field is cleared, so the two spaces stay where they are.
test("nothing but spaces isn't sent", async () => {
  const { draft, calls } = write("  ");
  expect(draft.send("input_submit")).toBe(false);
  await vi.advanceTimersByTimeAsync(0);
  expect([calls, toasts, draft.text]).toEqual([[], ["不能发送空消息"], "  "]);
});
