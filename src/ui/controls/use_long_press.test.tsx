/*
 * Checks the two ways to a long press, by finger and by key, and that the click ending a held
 * press is swallowed once while the next one counts.
 */
import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { useLongPress } from "./use_long_press.ts";

const Message = (props: { onLongPress: () => void }) => <p {...useLongPress(props.onLongPress)}>消息</p>;

test("the finger that has pressed long touches nothing when it leaves the screen", () => {
  vi.useFakeTimers();
  const onLongPress = vi.fn();
  const onClose = vi.fn();
  render(
    <>
      <Message onLongPress={onLongPress} />
      <button type="button" onClick={onClose}>
        关闭
      </button>
    </>,
  );
  fireEvent.pointerDown(screen.getByText("消息"));
  // Past the 500 ms of the hook, whose timer then also sets a capturing click listener on the
  // window.
  vi.advanceTimersByTime(600);
  expect(onLongPress).toHaveBeenCalledOnce();
  const below = screen.getByText("关闭"); // what has risen there meanwhile
  // No pointerdown comes before this click, so it passes for the lifting of the same finger.
  fireEvent.click(below);
  expect(onClose).not.toHaveBeenCalled();
  fireEvent.pointerDown(below);
  fireEvent.click(below);
  // The swallowed click has already removed the listener.
  expect(onClose).toHaveBeenCalledOnce();
});

test("the key for a menu stands for a long press", () => {
  const onLongPress = vi.fn();
  render(<Message onLongPress={onLongPress} />);
  fireEvent.keyDown(screen.getByText("消息"), { key: "Enter" });
  expect(onLongPress).not.toHaveBeenCalled();
  // Keys call the handler directly, without a timer.
  fireEvent.keyDown(screen.getByText("消息"), { key: "ContextMenu" });
  expect(onLongPress).toHaveBeenCalledOnce();
});
