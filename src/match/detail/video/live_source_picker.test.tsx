/*
 * Opens the picker in both its forms, compares the rows and taps the last one.
 */
import { fireEvent, screen } from "@testing-library/react";
import { expect, test } from "vitest";
import { renderPage } from "../../../core/testing/render_page.tsx";
import { pickLiveSource } from "./live_source_picker.tsx";

/**
 * The first two share an address and differ in name, and the third has no name: these are the
 * cases where the two forms disagree.
 */
const sources = [
  { name: "高清", url: "/a", image: "" },
  { name: "标清", url: "/a", image: "" },
  { name: "", url: "/b", image: "" },
];

// A star stands for a pressed row. With the first source playing, the sheet marks it alone, while
// the panel also marks the second.
test.each([
  { place: "the sheet", isFull: false, rows: ["高清*", "标清", "直播源"] },
  { place: "the panel beside a full screen", isFull: true, rows: ["高清*", "标清*", ""] },
])("$place marks the source that plays, and answers with the tapped one", async ({ isFull, rows }) => {
  renderPage();
  const picked = pickLiveSource({ sources, current: sources[0]! }, isFull);
  await screen.findByText("高清");
  const buttons = [...document.querySelectorAll("[aria-pressed]")];
  const textOf = (row: Element) => row.textContent + (row.getAttribute("aria-pressed") === "true" ? "*" : "");
  expect(buttons.map(textOf)).toEqual(rows);
  fireEvent.click(buttons[2]!);
  expect(await picked).toBe(sources[2]);
});
