import { screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { AccountDetailPage } from "./account_detail_page.tsx";

test("records without an id are shown, too", async () => {
  const rows = ["充值", "方案"].map((memo) => ({ memo, createTime: "2024-02-03 10:00:00" }));
  fakeBackend({ "/user/usr-do/gold/list": () => accept({ rows }) });
  renderPage(<AccountDetailPage />);
  for (const { memo } of rows) expect(await screen.findByText(memo)).toBeTruthy();
});
