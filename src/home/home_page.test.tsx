/*
 * Plays a start of the app against a fake backend: the front page is asked for ahead, then the
 * page is drawn, and the requests are counted.
 */
import { act } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { accept, fakeBackend } from "../core/testing/fake_backend.ts";
import { renderPage } from "../core/testing/render_page.tsx";
import { Container } from "../kit/container.ts";
import { askForHomeAhead, HomePage } from "./home_page.tsx";
import { HomePageController } from "./home_page_controller.ts";

test("the page takes over what the start has asked for", async () => {
  const content = JSON.stringify({ channelId: "front", rid: "homepage_news", classId: 7 });
  const calls = fakeBackend({ "/resource/app-do/list": () => accept([{ button: "channel", content }]) });
  const home = Container.find(HomePageController);
  // The configured channel has to be selected first, since asking ahead returns early for other
  // kinds.
  await vi.waitFor(() => expect(home.channel?.id).toBe("front"));
  await askForHomeAhead();
  await act(async () => renderPage(<HomePage />));
  // A second request for this id would mean that the view had made its own controller.
  expect(calls.filter(([, data]) => (data as { id?: string })?.id === "front")).toHaveLength(1);
});
