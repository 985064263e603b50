/*
 * Checks that a touch moving on the input leaves its focus alone, while one on the help text
 * beside it moves the focus to the body.
 */
import { fireEvent, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { renderPage } from "../../core/testing/render_page.tsx";
import { NicknamePage } from "./nickname_page.tsx";

test("a drag beside the field puts the keyboard away", () => {
  renderPage(<NicknamePage />);
  const field = screen.getByRole("textbox");
  field.focus();
  fireEvent.touchMove(field);
  expect(document.activeElement).toBe(field);
  fireEvent.touchMove(screen.getByText(/请输入6个汉字/));
  expect(document.activeElement).toBe(document.body);
});
