/*
 * Drives the follow service against a small backend whose state lives in followed, isOpen and
 * isListLost. Each reply takes 100 ms of fake time, so a test can tap, sign in or change the user
 * while a request is open. Stars, sent updates and toasts are then compared.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { Session } from "../../core/session.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { MatchFollowService } from "./match_follow_service.ts";

const { football, basketball } = MatchSportsType;

let service: MatchFollowService;
/** What the backend knows, and whether it takes changes. */
let followed: Set<number>;
let isOpen: boolean;
let isListLost: boolean;
let toasts: string[];
let calls: ReturnType<typeof fakeBackend>;

beforeEach(async () => {
  vi.useFakeTimers();
  // The user has to be there before the service opens: its first load takes an empty set for a
  // visitor, and match 1 would stay unlit.
  Object.assign(Session, { userId: "7", token: "t" });
  followed = new Set([1]);
  isOpen = true;
  isListLost = false;
  toasts = [];
  vi.spyOn(Toasts, "show").mockImplementation((text) => void toasts.push(text));
  calls = fakeBackend({
    "/user/usr-do/matchFocusList": () => later(isListLost ? unreachable : accept({ list: [...followed] })),
    "/user/usr-do/matchFocusUpdate": (data) => later(update(data)),
  });
  service = openController(new MatchFollowService());
  // Lets the first load of the ids come back, so that every test starts with match 1 followed.
  await vi.advanceTimersByTimeAsync(100);
});

/**
 * Only the delivery is delayed. The caller has worked out the reply already, so a list shows what
 * was followed when it was asked for.
 */
async function later<T>(reply: T): Promise<T> {
  await new Promise((resolve) => setTimeout(resolve, 100));
  return reply;
}

function update(data: unknown) {
  const { addOrDel, list } = data as { addOrDel: number; list: number[] };
  if (!isOpen) return unreachable;
  for (const id of list) addOrDel === 1 ? followed.add(id) : followed.delete(id);
  return accept();
}

/**
 * Matches 1 and 2 of football; [true, false] after the set-up.
 */
const stars = () => [1, 2].map((id) => service.isFollowed(football, id));
const updates = () => calls.filter(([path]) => path.endsWith("matchFocusUpdate"));

test("a star changes at once, and a second tap waits for the first", async () => {
  void service.toggleMatchFollow(football, 2);
  // Dropped, because the choice for match 2 is still open. That leaves two updates, 2 added and 1
  // removed, and only following brings a toast.
  void service.toggleMatchFollow(football, 2);
  void service.toggleMatchFollow(football, 1);
  expect(stars()).toEqual([false, true]);
  // The backend gives both sports the same ids, but an open choice counts for its own sport only.
  expect(service.isFollowed(basketball, 2)).toBe(false);
  await vi.advanceTimersByTimeAsync(1_000);
  expect([stars(), [...followed], updates().length, toasts]).toEqual([[false, true], [2], 2, ["关注成功"]]);
});

test("what the backend refuses goes back and says so", async () => {
  isOpen = false;
  void service.toggleMatchFollow(football, 1);
  void service.toggleMatchFollow(football, 2);
  await vi.advanceTimersByTimeAsync(1_000);
  expect([stars(), toasts]).toEqual([
    [true, false],
    ["请求失败", "关注失败"],
  ]);
});

test("with an expired login a star leads to the login, at the refusal as well as later", async () => {
  const login = vi.fn(async () => false);
  Session.askForLogin.fill(login);
  isOpen = false;
  void service.toggleMatchFollow(football, 2);
  // The update is already on its way, so the first login is asked for when it fails. The next tap
  // finds the login expired before anything is sent, and since login gives false it ends there:
  // two logins, one update.
  Session.noteRefused("t");
  await vi.advanceTimersByTimeAsync(1_000);
  await service.toggleMatchFollow(football, 2);
  Session.noteRefused("");
  expect([login.mock.calls.length, updates().length]).toEqual([2, 1]);
});

test("a visitor's tap follows once he has signed in, unless he follows already", async () => {
  Session.askForLogin.fill(async () => {
    enterAs("9");
    return true;
  });
  enterAs("");
  expect(stars()).toEqual([false, false]);
  void service.toggleMatchFollow(football, 1);
  await vi.advanceTimersByTimeAsync(1_000);
  // The ids loaded after the login already hold match 1. An update here would be needless, and a
  // plain toggle would end the following that the visitor wanted.
  expect([stars(), updates().length]).toEqual([[true, false], 0]);
  enterAs("");
  void service.toggleMatchFollow(football, 2);
  await vi.advanceTimersByTimeAsync(1_000);
  expect([stars(), updates().length]).toEqual([[true, true], 1]);
});

test("a load from before the change doesn't bring the old star back", async () => {
  // Asked at 0 ms, this list knows only match 1 and arrives at 100 ms. The tap at 50 ms is
  // answered at 150 ms, so the open choice has to cover the old list in between. Looking every 25
  // ms catches even a short flicker.
  void service.loadFollowedIds(football);
  await vi.advanceTimersByTimeAsync(50);
  void service.toggleMatchFollow(football, 2);
  for (let passed = 0; passed < 400; passed += 25) {
    expect(stars()).toEqual([true, true]);
    await vi.advanceTimersByTimeAsync(25);
  }
});

test("a star that was taken stays lit, also when nobody knows the others", async () => {
  isListLost = true;
  enterAs("8");
  await vi.advanceTimersByTimeAsync(1_000);
  void service.toggleMatchFollow(football, 2);
  await vi.advanceTimersByTimeAsync(1_000);
  // Match 1 is unlit although the backend has it, since the list never came; the taken change
  // starts from an empty set and adds 2.
  expect([stars(), toasts]).toEqual([[false, true], ["关注成功"]]);
});

test("nothing stays for the next user", async () => {
  void service.toggleMatchFollow(football, 2);
  followed = new Set();
  // The update of user 7 is still open here. Its reply finds another user and must bring neither a
  // star nor a toast.
  enterAs("8");
  await vi.advanceTimersByTimeAsync(1_000);
  expect([stars(), toasts]).toEqual([[false, false], []]);
});
