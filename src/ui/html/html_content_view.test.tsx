// happy-dom reads HTML too loosely for DOMPurify.
// @vitest-environment jsdom
import { fireEvent, render, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import * as clipboard from "../../platform/clipboard.ts";
import * as preview from "../images/cached_image_preview.tsx";
import { HtmlContentView } from "./html_content_view.tsx";
import { sanitizeHtml } from "./sanitize_html.ts";

function sanitized(html: string): string {
  const box = document.createElement("div");
  box.append(sanitizeHtml(html));
  return box.innerHTML;
}

test.each([
  ["<script>steal()</script>hello", "hello"],
  ["<img src=x onerror=steal()>", '<img src="x">'],
  ["<svg><script>steal()</script></svg>", ""],
  ["<svg/onload=steal()>", ""],
  ['<a href="javascript:steal()">a</a>', "<a>a</a>"],
  ['<a href="java\nscript:steal()">a</a>', "<a>a</a>"],
  ['<a href="&#106;avascript:steal()">a</a>', "<a>a</a>"],
  ['<a href="data:text/html,<script>steal()</script>">a</a>', "<a>a</a>"],
  ['<iframe src="https://evil.example"></iframe>', ""],
  ['<form action="https://evil.example"><input name="password"><button>登录</button></form>', "登录"],
  ["<style>* { display: none }</style>a", "a"],
  ['<link rel="stylesheet" href="https://evil.example"><meta http-equiv="refresh" content="0">', ""],
  ['<p id="root" class="app_frame" data-state="top">a</p>', "<p>a</p>"],
  ["<math><mtext><table><mglyph><style><img src=x onerror=steal()>", ""],
  ['<p style="position:fixed;top:0;color:red">a</p>', '<p style="color: red;">a</p>'],
  [
    '<p style="background-image:url(https://evil.example);border-image:url(https://evil.example);font-size:12px">a</p>',
    '<p style="font-size: 12px;">a</p>',
  ],
])("takes out what could act: %s", (html, expected) => {
  expect(sanitized(html)).toBe(expected);
});

test.each([
  '<p style="text-align: center; color: rgb(255, 0, 0); margin-top: 8px;"><b>主队</b> <font color="#ff0000">2:1</font></p>',
  '<img src="https://cdn.example/a.png" width="300" height="200" alt="图">',
  '<a href="/expert/detail?id=7">专家</a><a href="https://example.com/a?b=1">网页</a>',
  `<span data-url="{'path':'/expert/detail'}">跳转</span><span data-copy="wx:abc">复制</span>`,
  '<table><tbody><tr><td colspan="2">1</td></tr></tbody></table>',
])("leaves what formats a text: %s", (html) => {
  expect(sanitized(html)).toBe(html);
});

test("what the text allows more width than a page has stays on the page, a table's cells as they are", () => {
  const html = (limit: string) =>
    `<p style="max-width: ${limit};">a</p><table><tbody><tr><td style="max-width: 120px;">b</td></tr></tbody></table>`;
  expect(sanitized(html("677px"))).toBe(html("min(100%, 677px)"));
  expect(sanitized(html("none"))).toBe(html("min(100%, 100%)"));
  expect(sanitized('<p style="margin: 0 8px 0 1em; width: 677px">a</p>')).toContain(
    "max-width: min(100% - 1em - 8px, 100%)",
  );
});

test("links go through the app, pictures open the preview", () => {
  const pushJson = vi.spyOn(AppRouter, "pushJson").mockResolvedValue(undefined);
  const copyText = vi.spyOn(clipboard, "copyText").mockResolvedValue(true);
  const showPicture = vi.spyOn(preview, "showCachedImagePreview").mockResolvedValue(undefined);
  render(
    <HtmlContentView
      html={`<a href="https://example.com/a">网页</a> <b data-url="{'path':'/expert/detail'}">专家</b>
        <b data-copy="slh2024">微信号</b> <a href="/vip"><img src="https://cdn.example/vip.png" alt="会员"></a>
        <img src="https://cdn.example/a.png" alt="图">`}
    />,
  );
  for (const name of ["网页", "专家", "微信号"]) fireEvent.click(screen.getByText(name));
  for (const name of ["会员", "图"]) fireEvent.click(screen.getByAltText(name));
  expect(pushJson.mock.calls).toEqual([["https://example.com/a"], ['{"path":"/expert/detail"}'], ["/vip"]]);
  expect(copyText.mock.calls).toEqual([["slh2024"]]);
  expect(showPicture.mock.calls).toEqual([["https://cdn.example/a.png"]]);
});

test("a picture without an address leaves no trace", () => {
  render(<HtmlContentView html='<img><img src=" "><img src="file:///C:/a.png"><img src="a.png">' />);
  expect(screen.getAllByRole("button")).toHaveLength(1);
});

test("a picture that got lost comes back at a tap", () => {
  render(<HtmlContentView html='<a href="/vip"><img src="https://cdn.example/a.png" alt="图"></a>' />);
  fireEvent.error(screen.getByAltText("图"));
  expect(screen.queryByAltText("图")).toBeNull();
  const pushJson = vi.spyOn(AppRouter, "pushJson");
  expect(fireEvent.click(screen.getByText("图片加载失败，点击重试")), "the browser follows no link").toBe(
    false,
  );
  expect([screen.getByAltText("图").getAttribute("src"), pushJson.mock.calls]).toEqual([
    "https://cdn.example/a.png",
    [],
  ]);
});

test.each([
  ['<img src="a.png" width="100%" height="400">', "100%", ""],
  ['<img src="a.png" width="16" height="16">', "16px", ""],
  ['<img src="a.png" height="40">', "", "40px"],
  ['<img src="a.png" width="600" style="width: 50%">', "50%", ""],
])("the note for %s has its room, and leaves the picture its own", (html, width, height) => {
  render(<HtmlContentView html={html} />);
  const picture = screen.getByRole("button");
  fireEvent.error(picture);
  const { style } = screen.getByText("图片加载失败，点击重试");
  expect([style.width, style.height, picture.style.height]).toEqual([width, height, ""]);
});

test.each([
  ["比分<img src='a.png'>：", true],
  ["<span>比分</span><img src='a.png'><br>", true],
  ["<p>比分</p><img src='a.png'><p>：</p>", false],
])("in %s the note takes little room: %s", (html, isSmall) => {
  render(<HtmlContentView html={html} />);
  fireEvent.error(screen.getByRole("button"));
  expect(screen.getByText("图片加载失败，点击重试").classList).toHaveLength(isSmall ? 2 : 1);
});
