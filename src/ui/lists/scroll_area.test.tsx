import { render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { ScrollArea } from "./scroll_area.tsx";

test("a text takes the keyboard's focus to be scrolled, unless a field has come beside it", async () => {
  render(
    <ScrollArea>
      <p>公告</p>
    </ScrollArea>,
  );
  const text = screen.getByText("公告");
  const area = text.parentElement!;
  expect(area.tabIndex).toBe(0);
  const field = document.createElement("input");
  text.append(field);
  await vi.waitFor(() => expect(area.hasAttribute("tabindex")).toBe(false));
  field.remove();
  await vi.waitFor(() => expect(area.tabIndex).toBe(0));
});
