import { beforeEach, expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { SearchController } from "./search_controller.ts";

vi.mock("../../platform/keyboard.ts", () => ({ hideKeyboard: () => {} }));

let backend: ReturnType<typeof slowBackend>;
let search: SearchController;

beforeEach(async () => {
  vi.useFakeTimers();
  Object.assign(Session, { userId: "7", token: "t" });
  vi.spyOn(Toasts, "show").mockReturnValue();
  backend = slowBackend();
  search = openController(new SearchController());
  await backend.answer("index", [{ type: 3, list: [{ id: 1, name: "popular" }] }]);
});

const group = (name: string, type = 1) => ({ type, list: [{ id: name, name }] });
const shown = () => [search.results.state, ...(search.results.data ?? []).map(({ list }) => list[0]!.name)];
const words = () => backend.calls.map(({ data }) => (data as { word: string }).word);
const pause = () => vi.advanceTimersByTimeAsync(1_000);

test("it searches when the user stops typing, and only for what is complete", async () => {
  expect(shown()).toEqual(["success", "popular"]);
  search.enterText("老");
  await vi.advanceTimersByTimeAsync(900);
  search.setComposing(true);
  search.enterText("老che");
  await pause();
  expect([search.text, search.keyword, words()]).toEqual(["老che", "老", []]);
  search.enterText("老陈");
  search.setComposing(false);
  await pause();
  expect(words()).toEqual(["老陈"]);
  await backend.answer("query", [group("老陈看球"), group("news", 3), group("小陈", 7)]);
  expect(shown()).toEqual(["success", "老陈看球", "小陈"]);
});

test("letters that the keyboard never finishes are searched for all the same, and once", async () => {
  search.setComposing(true);
  search.enterText("kobe");
  await pause();
  expect(words()).toEqual([]);
  await pause();
  expect(words()).toEqual(["kobe"]);
  search.setComposing(false);
  await pause();
  expect([search.text, search.keyword, words()]).toEqual(["kobe", "kobe", ["kobe"]]);
});

test("the results are never those of another word", async () => {
  search.enterText("a");
  search.submit();
  search.enterText("ab");
  search.submit();
  const [late] = backend.calls.splice(0, 1);
  await backend.answer("query", [group("ab")]);
  backend.calls.push(late!);
  await backend.answer("query", [group("a")]);
  expect(shown()).toEqual(["success", "ab"]);

  search.submit();
  await backend.answer("query", null);
  expect(shown()).toEqual(["success", "ab"]);
  search.enterText("abc");
  search.submit();
  await backend.answer("query", null);
  expect(shown()).toEqual(["failure"]);
});

test("staff is bound once, and stays so while one types", async () => {
  search.enterText("a");
  search.submit();
  await backend.answer("query", [group("a", 7)]);
  const item = () => search.results.data![0]!.list[0]!;
  void search.bind({ ...item(), id: "" });
  void search.bind(item());
  await vi.advanceTimersByTimeAsync(0);
  expect(backend.calls.map(({ data }) => data)).toEqual(["a"]);
  await backend.answer("bindSaler", {});
  search.enterText("ab");
  expect(item().bind).toBe(true);
  await search.bind(item());
  expect(backend.calls).toEqual([]);
});
