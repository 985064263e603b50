import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { openForeignJump } from "./leaving_the_app.ts";

const webPage = (url: string) => JSON.stringify({ path: "/customModel", arguments: { url } });

test.each([
  ["alipays://platformapi", ["/main", "dialog"]],
  ["TEL:10086", ["/main", "dialog"]],
  ["https://a.com", ["/main", "/customModel"]],
])(
  "what a stranger has written asks before it opens another app, and nothing opens below the question: %s",
  async (url, open) => {
    startWithEmptyPages();
    void openForeignJump(webPage(url));
    const routes = () => AppRouter.stack.routes.map(({ name, kind }) => name || kind);
    await vi.waitFor(() => expect(routes()).toEqual(open));
    if (open[1] !== "dialog") return;
    AppRouter.stack.pop("confirm");
    await vi.waitFor(() => expect(routes()).toEqual(["/main", "/customModel"]));
  },
);
