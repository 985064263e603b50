import { act, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { accept, slowBackend } from "../../core/testing/fake_backend.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { enterLiveRoom } from "../../live/room/enter_live_room.ts";
import { ExitConfirmScope } from "./exit_confirm_scope.tsx";

test("going back on the first page ends what is waited for there, before it asks about leaving", async () => {
  renderPage(<ExitConfirmScope>{null}</ExitConfirmScope>);
  const { calls } = slowBackend();
  const isAsked = () => screen.getByRole("alert", { hidden: true }).dataset.shown;
  const goBack = () => act(() => AppRouter.stack.back());
  const entering = enterLiveRoom({ liveId: 1 });
  await vi.waitFor(() => expect(calls).toHaveLength(1));
  goBack();
  expect(isAsked()).toBe("false");
  calls[0]!.answer(accept({ liveId: 1, expertId: "7", status: 1 }));
  expect([await entering, AppRouter.stack.routes.length]).toEqual([false, 1]);
  goBack();
  expect(isAsked()).toBe("true");
});
