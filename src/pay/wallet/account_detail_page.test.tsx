import { render, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { PageStackView } from "../../kit/page_stack_view.tsx";
import { AccountDetailPage } from "./account_detail_page.tsx";

test("records without an id are shown, too", async () => {
  const rows = ["充值", "方案"].map((memo) => ({ memo, createTime: "2024-02-03 10:00:00" }));
  fakeBackend({ "/user/usr-do/gold/list": () => accept({ rows }) });
  const { stack } = AppRouter;
  stack.reset({ name: "/records", kind: "page", render: () => <AccountDetailPage /> });
  render(<PageStackView stack={stack} loading={null} renderFailure={() => null} />);
  for (const { memo } of rows) expect(await screen.findByText(memo)).toBeTruthy();
});
