import { act, fireEvent, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { showAppGeneralDialog } from "./app_overlays.tsx";

/** A page lies below the sheet, and another below that. */
function openSheet() {
  renderPage();
  act(() => {
    AppRouter.stack.push({ name: "/match", kind: "page", render: () => null });
    void showAppGeneralDialog("赠送礼物", { background: "white", cornerRadius: 8 });
  });
  const sheet = screen.getByText("赠送礼物");
  vi.spyOn(sheet, "offsetHeight", "get").mockReturnValue(400);
  return sheet;
}

const fingers = (...places: [finger: number, clientY: number][]) => ({
  touches: places.map(([identifier, clientY]) => ({ identifier, clientX: 100, clientY })),
});

const openRoutes = () => AppRouter.stack.routes.length;

test("a sheet follows the finger that drags it, whatever another does, and goes back when that lets go", () => {
  const sheet = openSheet();
  fireEvent.touchStart(sheet, fingers([0, 100]));
  fireEvent.touchMove(sheet, fingers([0, 150]));
  fireEvent.touchStart(sheet, fingers([0, 150], [1, 300]));
  for (const y of [160, 160]) fireEvent.touchMove(sheet, fingers([1, 200], [0, y])); // comes to rest
  expect(sheet.style.translate).toBe("0 60px");
  fireEvent.touchEnd(sheet, fingers([1, 200]));
  expect([sheet.style.translate, openRoutes()]).toEqual(["", 3]);
});

test("a sheet goes back, too, when what the finger lies on has been replaced", () => {
  const sheet = openSheet();
  const line = sheet.appendChild(document.createElement("p"));
  fireEvent.touchStart(line, fingers([0, 100]));
  for (const y of [160, 160]) fireEvent.touchMove(line, fingers([0, y])); // comes to rest
  line.remove();
  fireEvent.touchEnd(line, fingers());
  expect([sheet.style.translate, openRoutes()]).toEqual(["", 3]);
});

test("who drags a sheet shut and presses the back button stays on the page below", () => {
  const sheet = openSheet();
  fireEvent.touchStart(sheet, fingers([0, 100]));
  fireEvent.touchMove(sheet, fingers([0, 400]));
  act(() => AppRouter.stack.back());
  fireEvent.touchEnd(sheet, fingers());
  expect(openRoutes()).toBe(2);
});
