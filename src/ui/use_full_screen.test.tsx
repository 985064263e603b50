/*
 * Drives `useFullScreen` through a button, with a stubbed browser that grants the whole screen
 * only when `answer` is called. Taps can thus change what the user wants while a request is still
 * open, and `whole` tells who has the screen in the end.
 */
import { act, fireEvent, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { renderPage } from "../core/testing/render_page.tsx";
import { useFullScreen } from "./use_full_screen.ts";

function Picture() {
  const { turn } = useFullScreen();
  return <button type="button" onClick={turn} />;
}

test("a browser that answers late gives the whole screen to who still wants it, and to nobody else", async () => {
  vi.useFakeTimers();
  let whole: Element | null = null;
  const answers: (() => void)[] = [];
  const { documentElement: page } = document;
  page.requestFullscreen = async () => {
    await new Promise<void>((resolve) => answers.push(resolve));
    whole = page;
  };
  document.exitFullscreen = async () => {
    whole = null;
  };
  Object.defineProperty(document, "fullscreenElement", { get: () => whole, configurable: true });

  renderPage(<Picture />);
  const tap = (times: number) => {
    for (; times > 0; times--) fireEvent.click(screen.getByRole("button"));
    return act(() => vi.advanceTimersByTimeAsync(5_000));
  };
  const answer = () =>
    act(async () => {
      // Emptying the list first means that each request is answered once; one made meanwhile waits
      // for the next `answer`.
      for (const answerOne of answers.splice(0)) answerOne();
    });
  await tap(3); // he has left, and wants it again
  await answer();
  expect(whole).toBe(page);
  await tap(1);
  expect(whole).toBeNull();
  // In and out again before the answer: the late grant has to be followed by an exit.
  await tap(2);
  await answer();
  expect(whole).toBeNull();

  for (const part of ["exitFullscreen", "fullscreenElement"]) Reflect.deleteProperty(document, part);
  Reflect.deleteProperty(page, "requestFullscreen");
  delete page.dataset.orientation;
});
