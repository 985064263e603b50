/*
 * Runs followCopiedShareCode against a stubbed clipboard and a fake backend. A test puts a text
 * into the clipboard variable, calls the function and compares its result with what is left of the
 * text, and mostly also with whether a dialog is on top of the page stack. The stub reads and
 * writes that same variable, so a code that has been followed shows up as an empty string. The
 * variable isn't reset between tests, so each test sets it before the call.
 */
import { createCipheriv } from "node:crypto";
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { followCopiedShareCode } from "./share_code.ts";

/**
 * Key and iv have to equal those of Settings.shareCode, or decryption fails and the invitation is
 * never followed.
 */
function codeOf(text: string): string {
  const aes = createCipheriv("aes-128-cbc", "QmRwPsdlv%gb5912", "8147Pemvod&rtxqz");
  // The operands run from left to right, as they must: final adds the padded last block and ends
  // the cipher.
  return `快来看 Ϡ∵${aes.update(text, "utf8", "base64") + aes.final("base64")}∵Ϣ 复制后打开`;
}

let clipboard = "";
let permission = "granted";

beforeEach(() => {
  startWithEmptyPages();
  permission = "granted";
  vi.stubGlobal("navigator", {
    permissions: { query: async () => ({ state: permission }) },
    clipboard: {
      readText: async () => clipboard,
      writeText: async (text: string) => {
        clipboard = text;
      },
    },
  });
});

const isInvited = () => AppRouter.stack.top?.kind === "dialog";

test("a copied invitation is followed once", async () => {
  fakeBackend({ "/plan/app-live/room": () => accept({ liveId: 5, status: 1 }) });
  // Splitting at both marks gives "1", " 5" and "77": the kind, the room with a blank to trim, and
  // the sales id.
  clipboard = codeOf("1∵ 5ℤ77");
  expect([await followCopiedShareCode(), isInvited(), clipboard]).toEqual([true, true, ""]);
  // The first call has emptied the clipboard, so the second finds no code in it.
  expect(await followCopiedShareCode()).toBe(false);
});

test.each([
  ["one of another kind", codeOf("2∵5"), () => {}],
  ["one that can't be read", "Ϡ∵abc∵Ϣ", () => {}],
  ["something else", "12345", () => {}],
  ["what only begins like one, again and again,", "Ϡ∵".repeat(500_000), () => {}],
  [
    "an invitation while nobody can be asked",
    codeOf("1∵5"),
    () => fakeBackend({ "/plan/app-live/room": () => unreachable }),
  ],
  ["an invitation that the app may not see", codeOf("1∵5"), () => (permission = "prompt")],
])("%s stays on the clipboard", async (_name, text, prepare) => {
  fakeBackend({ "/plan/app-live/room": () => accept({ liveId: 5, status: 1 }) });
  prepare();
  clipboard = text;
  expect([await followCopiedShareCode(), isInvited(), clipboard]).toEqual([false, false, text]);
});

test("what the user copies meanwhile is left alone", async () => {
  fakeBackend({
    "/plan/app-live/room": () => {
      // This runs between the two reads of the clipboard. The second read no longer equals the
      // first, so nothing is cleared.
      clipboard = "new";
      return accept({ liveId: 5, status: 1 });
    },
  });
  clipboard = codeOf("1∵5");
  expect([await followCopiedShareCode(), clipboard]).toEqual([true, "new"]);
});
