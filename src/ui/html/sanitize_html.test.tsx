// @vitest-environment jsdom
import { expect, test } from "vitest";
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
