/*
 * Renders the header of an expert's home with a faked backend and router, and checks where its
 * league buttons lead.
 */
import { act, fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { ExpertHomeController } from "./expert_home_controller.ts";
import { ExpertHomeHeader } from "./expert_home_header.tsx";

test("the leagues lead to this expert's plans, also when the profile has no id", async () => {
  const leagueTop = [{ leagueId: 4, leagueName: "德甲" }];
  // The profile has no id, so the "7" expected below can only come from the arguments the
  // controller was opened with.
  fakeBackend({ "/user/app-user-home/userInfo": () => accept({ userName: "南看台", leagueTop }) });
  await Container.find(ShowRuleService).change(ShowRuleKey.expertLeagues, { isOn: true });
  // The stub records each push and resolves at once, so no page is opened.
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  const home = openController(new ExpertHomeController({ expertId: "7" }));
  // This lets the profile arrive; without it home.profile would still be null in the render below.
  await act(async () => {});
  const view = render(<ExpertHomeHeader home={home} profile={home.profile!} />);
  for (const name of ["德甲", "全部"]) fireEvent.click(screen.getByRole("button", { name }));
  expect(push.mock.calls).toEqual([
    ["/expert/goodatleague", expect.objectContaining({ expertId: "7", leagueId: 4 })],
    ["/expert/allgoodatleague", expect.objectContaining({ expertId: "7" })],
  ]);
  await act(async () => view.unmount());
});
