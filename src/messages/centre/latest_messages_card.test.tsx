/*
 * Checks that a click right after the card has changed its number of rows does not reach the
 * button below it, and that a later click does. Each case loads one set of unread counts, renders
 * the card in a scroll area, loads another set and clicks twice.
 */
import { act, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { enterAs } from "../../core/testing/enter_as.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { sameTapMs } from "../../kit/double_tap.ts";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { LatestMessagesCard } from "./latest_messages_card.tsx";
import { MessageCenterController } from "./message_center_controller.ts";

const groups = (...unread: number[]) =>
  accept(unread.map((unReadCnt, index) => ({ id: index + 1, name: "球迷群", unReadCnt })));

// What matters is how many groups have unread messages: [1, 0] to [2, 0] keeps one row, so nothing
// moves and the tap goes through.
test.each([
  { what: "the card comes", before: [0, 0], after: [1, 0], reached: 0 },
  { what: "it gets a second row", before: [1, 0], after: [1, 1], reached: 0 },
  { what: "it goes", before: [1, 0], after: [0, 0], reached: 0 },
  { what: "another message comes", before: [1, 0], after: [2, 0], reached: 1 },
  { what: "the page has scrolled to keep its place", before: [0], after: [1], scrolledBy: 77, reached: 1 },
])(
  "taps on its way when $what reach the page: $reached",
  async ({ before, after, scrolledBy = 0, reached }) => {
    vi.useFakeTimers();
    enterAs("7");
    let unread = before;
    fakeBackend({ "/cs/app-group/list": () => groups(...unread) });
    const centre = Container.find(MessageCenterController);
    await centre.load();
    const onTap = vi.fn();
    const { container } = render(
      <ScrollArea>
        <LatestMessagesCard />
        <button type="button" onClick={onTap}>
          专家
        </button>
      </ScrollArea>,
    );
    const expert = screen.getByText("专家");
    unread = after;
    await act(() => centre.load());
    // The card has read scrollTop while rendering; another value at the click tells it that the
    // page has moved along with its content.
    container.firstElementChild!.scrollTop += scrolledBy;
    expert.click();
    expect(onTap).toHaveBeenCalledTimes(reached);
    // By now the card has taken its click listener off the page.
    vi.advanceTimersByTime(sameTapMs);
    expert.click();
    expect(onTap).toHaveBeenCalledTimes(reached + 1);
  },
);
