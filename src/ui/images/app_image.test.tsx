import { act, fireEvent, render } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppImage } from "./app_image.tsx";

test("a picture that got lost is asked for once more", () => {
  vi.useFakeTimers();
  const src = "https://own.com/portrait.png";
  const { container } = render(<AppImage src={src} width={40} />);
  const image = container.querySelector("img")!;
  const loseIt = () => {
    fireEvent.error(image);
    const placeholder = image.src;
    act(() => vi.advanceTimersByTime(60_000));
    return [placeholder === src, image.src === src];
  };
  expect([loseIt(), loseIt()]).toEqual([
    [false, true],
    [false, false],
  ]);
});
