/*
 * Runs the controllers of the follow lists and the team picker against a small backend kept in the
 * variables below. Replacing `AppNetwork.post` sends each call to `endpoints`, which reads or
 * changes that state at once, while the reply arrives later on fake timers. The tests use this gap
 * to let replies overtake each other, and call `settle` to let them arrive. `beforeEach` resets
 * the state, so no test depends on the changes another made to it.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import "./expert_subscription.ts"; // loads on demand
import { ExpertFollows, followExperts, TeamFollows } from "./follows.ts";
import { MyFollowedExpertsController, MyFollowedTeamsController } from "./my_follows_controller.ts";
import { TeamPickerController } from "./team_picker_controller.ts";

const quickMs = 100;
/**
 * The picker's teams take twice as long as everything else, so a change sent after them is
 * answered before them.
 */
const slowMs = 200;

/** What the backend knows; `isDown` fails every call. */
let experts: string[];
let teams: string[];
let isDown: boolean;
let notices: { type: number; config: string }[];
let calls: string[];
let toasts: string[];

beforeEach(async () => {
  vi.useFakeTimers();
  Object.assign(Session, { userId: "7", token: "t" });
  // Marks the question about notifications as already asked, so that follows open no dialog. The
  // last test removes this again.
  await StorageService.setBool("expertFollowSubscriptionPromptConsumed", true);
  experts = Array.from({ length: 45 }, (_, index) => `e${index + 1}`);
  teams = ["1"];
  isDown = false;
  notices = [1, 150, 152, 4001].map((type) => ({ type, config: "1" }));
  calls = [];
  toasts = [];
  vi.spyOn(Toasts, "show").mockImplementation((text) => void toasts.push(text));
  vi.spyOn(AppNetwork, "post").mockImplementation(async (path, { data, model } = {}) => {
    const name = path.split("/").at(-1)!;
    calls.push(name);
    const success = !isDown;
    // Worked out before the wait, so a reply shows the backend as it was when the call was made.
    // `isDown` is read at that moment too, and a failed call changes nothing.
    const reply = success ? endpoints[name]!(data as never) : null;
    await new Promise((resolve) => setTimeout(resolve, name === "teamForSelect" ? slowMs : quickMs));
    return {
      code: success ? 200 : -1,
      message: "",
      tip: "",
      success,
      data: success && model ? model.fromJson(reply) : null,
    } as never;
  });
});

const endpoints: Record<string, (data: never) => unknown> = {
  // Pages count from 1: with 45 experts and 20 to a page, the third page holds the last five.
  my: ({ page, pageSize }: { page: number; pageSize: number }) => ({
    rows: experts.slice((page - 1) * pageSize, page * pageSize).map((id) => ({ id })),
  }),
  add: ({ idList }: { idList: string[] }) => {
    experts = [...new Set([...experts, ...idList])];
  },
  unbind: ({ expertId }: { expertId: string }) => {
    experts = experts.filter((id) => id !== expertId);
  },
  configList: () => notices,
  configUpdate: ({ list }: { list: typeof notices }) => {
    // Replaces only the entries whose type is in the sent list and keeps the others as they are.
    notices = notices.map((item) => list.find(({ type }) => type === item.type) ?? item);
  },
  myTeamFocusList: () => teams.map((id) => ({ id })),
  // Team 2 is in both leagues, so following it once has to show in two places.
  teamForSelect: () =>
    ["A", "B"].map((leagueName) => ({
      leagueName,
      // the cup has a team of the league
      teamList: (leagueName === "A" ? [1, 2] : [2, 3]).map((id) => ({
        id,
        focus: Number(teams.includes(String(id))),
      })),
    })),
  teamFocusUpdate: ({ addOrDel, list: [id] }: { addOrDel: number; list: number[] }) => {
    teams = teams.filter((team) => team !== String(id));
    if (addOrDel === 1) teams.push(String(id));
  },
};

/**
 * Long enough for one slow reply, or for two quick ones of which the second is only asked for
 * after the first.
 */
const settle = () => vi.advanceTimersByTimeAsync(slowMs);

test("all followed experts come, though the backend's pages move up when some are left", async () => {
  const list = openController(new MyFollowedExpertsController()).experts;
  await settle();
  expect(list.rows).toHaveLength(20);
  for (const id of ["e1", "e2"]) {
    void ExpertFollows.set(id, false);
    void ExpertFollows.set(id, false); // a double tap
  }
  await settle();
  // The rows stay where they are after the unfollow. Only the marks tell that these two are no
  // longer followed.
  expect(list.rows.filter(({ id, focus }) => !ExpertFollows.has(id, focus)).map(({ id }) => id)).toEqual([
    "e1",
    "e2",
  ]);
  // Four taps, but one request for each expert.
  expect(calls.filter((name) => name === "unbind")).toHaveLength(2);

  // With e1 and e2 gone, the backend's second page runs from e23 to e42. Simply asking for it
  // would skip e21 and e22, which have moved up to the first page.
  for (let pull = 0; pull < 4; pull++) {
    void list.refresher.loadMore();
    await settle();
  }
  expect(list.rows.map(({ id }) => id)).toEqual(Array.from({ length: 45 }, (_, index) => `e${index + 1}`));
  expect(list.refresher.footer).toBe("noMore");
  void list.refresher.refresh();
  await settle();
  // Only a refresh drops the experts who are no longer followed.
  expect(list.rows[0]!.id).toBe("e3");
});

test("a failure is no empty list, and keeps what is shown", async () => {
  isDown = true;
  const list = openController(new MyFollowedExpertsController()).experts;
  await settle();
  expect(list.state).toBe("failure");
  isDown = false;
  list.startOver();
  expect(list.state).toBe("loading");
  await settle();
  isDown = true;
  // A reload, a further page and an unfollow all fail together. The 20 rows and the recorded
  // follow of e1 must survive, and only one toast may appear.
  void list.load();
  void list.refresher.loadMore();
  void ExpertFollows.set("e1", false);
  await settle();
  expect([list.state, list.rows.length, list.rows[0]!.focus]).toEqual(["success", 20, 1]);
  expect(toasts).toEqual(["请求失败"]);
  expect(list.refresher.footer).toBe("failed");
});

test("nobody follows anything without signing in", async () => {
  await Session.forgetUser();
  const login = vi.spyOn(Session, "ensureLoggedIn").mockResolvedValue(false);
  // `undefined` tells a follow that was never sent from one that was, and the empty `calls`
  // confirms it.
  expect(await ExpertFollows.set("e1", false)).toBeUndefined();
  expect(calls).toEqual([]);
  login.mockRestore();
});

test("a team followed in the picker is followed everywhere", async () => {
  const list = openController(new MyFollowedTeamsController());
  await settle();
  const picker = openController(new TeamPickerController());
  await settle();
  const followed = () =>
    picker.leagues.data!.map(({ teamList }) =>
      teamList.filter(({ id, focus }) => TeamFollows.has(id, focus)).map(({ id }) => id),
    );
  expect(followed()).toEqual([["1"], []]);

  // This reply is fixed now, with team 2 not followed, and arrives after 200 ms. The follow below
  // is answered after 100 ms, and its mark must win over the older record.
  void picker.leagues.load(); // its reply is older than the change and comes later
  void TeamFollows.set("2", true);
  await settle();
  expect(followed()).toEqual([["1", "2"], ["2"]]);
  void TeamFollows.set("1", false);
  await settle();
  expect(followed()).toEqual([["2"], ["2"]]);
  // Team 2 has joined the list, while team 1 keeps its row although its mark says that it isn't
  // followed.
  expect(list.teams.data!.map(({ id, focus }) => [id, TeamFollows.has(id, focus)])).toEqual([
    ["1", false],
    ["2", true],
  ]);

  // Resolves at once, as if the user had come straight back from the picker. The list then holds
  // only what the backend still has, which is team 2.
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(true);
  void list.openTeamPicker();
  await settle();
  expect(push).toHaveBeenCalledWith("/my/focus/teamList", undefined);
  expect(list.teams.data!.map(({ id }) => id)).toEqual(["2"]);
});

test("the first follow asks whether experts may send notifications, once and for all", async () => {
  await StorageService.remove("expertFollowSubscriptionPromptConsumed");
  const dialogs = () => AppRouter.stack.routes.filter(({ kind }) => kind === "dialog");
  // The question stores the route it was asked on, so there has to be a current page.
  AppRouter.stack.push({ name: "/main", kind: "page", render: () => null });
  // Following several experts at once must not bring up the question.
  void followExperts(["e50", "e51"]);
  await settle();
  expect(dialogs()).toHaveLength(0);
  // The follow of e52 opens the dialog and "cancel" declines it. The follow of e53 then finds the
  // question used up.
  for (const id of ["e52", "e53"]) {
    void ExpertFollows.set(id, true);
    await settle();
    expect(dialogs()).toHaveLength(id === "e52" ? 1 : 0);
    dialogs()[0]?.close("cancel");
    await settle();
  }
  expect(StorageService.getString("expertFollowSubscriptionPromptResult")).toBe("declined");
  expect(StorageService.getString("expertFollowSubscriptionPromptSource")).toBe("/main");
  // Declining switches off the two types for news of experts, while 1 and 4001 keep their "1".
  expect(notices.filter(({ config }) => config === "0").map(({ type }) => type)).toEqual([150, 152]);
});
