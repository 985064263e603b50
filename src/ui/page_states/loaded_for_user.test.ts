import { expect, test } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { LoadedForUser } from "./loaded_for_user.ts";
import { LoadedPagesForUser } from "./loaded_pages_for_user.ts";

type Fetch = () => Promise<ApiResponse<string[]>>;

const settled = () => new Promise((resolve) => setTimeout(resolve));
const rows = (text: string) => ApiResponse.of([text]);

function makeThing(fetch: Fetch) {
  const loaded = new LoadedForUser(fetch, () => {});
  return { loaded, shown: () => loaded.data?.[0] };
}

function makeList(fetch: Fetch) {
  const loaded = new LoadedPagesForUser(fetch, () => {}, { rowKey: (row) => row });
  return { loaded, shown: () => loaded.rows[0] };
}

test.each([makeThing, makeList])(
  "it goes with its user, and comes with the next and the network: %o",
  async (make) => {
    const answers: ((reply: ApiResponse<string[]>) => void)[] = [];
    const { loaded, shown } = make(() => new Promise((resolve) => answers.push(resolve)));
    const answer = async (reply: ApiResponse<string[]>) => {
      answers.pop()!(reply);
      await settled();
    };
    enterAs("7");
    expect(answers.length).toBe(0); // nobody has asked

    void loaded.load();
    await answer(rows("7"));
    void loaded.load();
    enterAs("8");
    expect([shown(), answers.length]).toEqual([undefined, 2]);
    await answer(rows("8"));
    await answer(rows("7"));
    expect(shown()).toBe("8");

    Connectivity.changes.emit(true);
    expect(answers.length).toBe(0);
    void loaded.load();
    await answer(ApiResponse.failed(-1, ""));
    Connectivity.changes.emit(true);
    await settled();
    await answer(rows("9"));
    expect(shown()).toBe("9");

    loaded.dispose();
    enterAs("10");
    expect(answers.length).toBe(0);
  },
);

test.each([makeThing, makeList])(
  "a refresh that another load overtakes ends as that one does, with what was changed meanwhile: %o",
  async (make) => {
    const answers: ((reply: ApiResponse<string[]>) => void)[] = [];
    const { loaded, shown } = make(() => new Promise((resolve) => answers.push(resolve)));
    const refreshed = loaded.refresh();
    void loaded.load();
    loaded.change((rows) => rows.map((row) => `${row}er`));
    answers[0]!(rows("old"));
    await settled();
    answers[1]!(rows("new"));
    expect([await refreshed, shown()]).toEqual([true, "newer"]);
    loaded.dispose();
  },
);

test("what a user has changed before it was loaded goes with him, too", async () => {
  enterAs("7");
  const { loaded, shown } = makeThing(async () => rows("8"));
  loaded.change((known) => [...known, "7"], []);
  expect(shown()).toBe("7");
  enterAs("8");
  await settled();
  expect(shown()).toBe("8");
  loaded.dispose();
});
