/*
 * Checks what a scanned text leads to, mostly through a table of texts and the actions expected
 * from them. Before each test one host is set as the web base and another is put on the list of
 * allowed domains, so that the rows can cover both ways of belonging to the operator. The last
 * test covers the fallback texts of the scan page.
 */
import { beforeEach, expect, test } from "vitest";
import { EnvConfig } from "../../core/environment/env_config.ts";
import { allowDomains } from "../../core/environment/own_hosts.ts";
import { scanTipsFromText } from "./scan_flow.tsx";
import { defaultScanError, parseScanResult } from "./scan_parser.ts";

const web = "https://web.own.com";

beforeEach(() => {
  EnvConfig.webBase = `${web}/m/#`;
  allowDomains(["allowed.com"]);
});

/**
 * URLSearchParams encodes the values, so a nested address with its own "?a=1&c=4" stays one value
 * of the outer query.
 */
const scan = (query: Record<string, unknown>) =>
  `${web}/app/scan?${new URLSearchParams(Object.entries(query).map(([name, value]) => [name, String(value)]))}`;
const unsupported = (message = defaultScanError) => ({ type: "unsupported", message });
/**
 * The entries of "more" stand beside "arguments" in the query, not inside its JSON, which lets a
 * row check how the two are merged.
 */
const route = (path: string, args: object, more = {}) =>
  scan({ scanType: 102, path, arguments: JSON.stringify(args), ...more });

test.each([
  ["  ", unsupported("二维码内容为空")],
  ["红星", unsupported()],
  ["https://evil.com/kefu/5", unsupported()],
  ["https://notallowed.com/kefu/5", unsupported()],
  ["ftp://allowed.com/kefu/5", unsupported()],
  ["https://web.own.com@evil.com/kefu/5", unsupported()],
  [`${web}/kefu`, unsupported()],
  [" https://a.ALLOWED.com/kefu/5/?kefuId=7 ", { type: "customer", serviceId: 5, kefuId: 7 }],
  ["http://web.own.com/kefu/5", { type: "customer", serviceId: 5 }],
  ["https://a.web.own.com/kefu/5", { type: "customer", serviceId: 5 }],
  [`${web}/kefu/0`, unsupported("二维码缺少客服组ID")],
  [`${web}/kefu/apply-9`, { type: "groupApply", groupDialogId: 9 }],
  [`${web}/kefu/apply-0`, unsupported("二维码缺少群聊ID")],
  [scan({ scanType: 103 }), unsupported("暂不支持该二维码类型")],
  [scan({ scanType: 101, action: "KEFU", serviceId: 12 }), { type: "customer", serviceId: 12 }],
  [scan({ scanType: 101, action: "groupApply", groupDialogId: 3 }), { type: "groupApply", groupDialogId: 3 }],
  [scan({ scanType: 101 }), unsupported("暂不支持该业务二维码")],
  [
    scan({ scanType: 100, url: `${web}/x?a=1&c=4`, title: " 活动 ", a: 2, b: 3 }),
    { type: "web", url: `${web}/x?a=2&c=4&b=3`, title: "活动" },
  ],
  [scan({ scanType: 100, url: "https://evil.com" }), unsupported("二维码链接不受支持")],
  [scan({ scanType: 100, url: "javascript:alert(1)" }), unsupported("二维码链接不受支持")],
  [
    route("/expert/detail", { id: 5, name: null }, { from: "code", title: "专家" }),
    { type: "appRoute", path: "/expert/detail", params: { from: "code", title: "专家", id: 5 } },
  ],
  [scan({ scanType: 102, path: "//evil.com" }), unsupported("二维码路由格式错误")],
  [route("/data", []), unsupported("二维码参数格式错误")],
  [route("/customModel", { url: "https://evil.com" }), unsupported("二维码链接不受支持")],
  [route("/web ?a=1", { url: "<script>", htmlCode: true }), unsupported("二维码链接不受支持")],
  [
    route("/my/vip", { url: `${web}/vip` }),
    { type: "appRoute", path: "/my/vip", params: { url: `${web}/vip` } },
  ],
])("%s", (text, action) => {
  // toEqual() ignores keys that are undefined, so a row may leave out kefuId or title when the
  // parser sets them to undefined.
  expect(parseScanResult(text)).toEqual(action);
});

test("each text of the scan page may be missing", () => {
  const [top, error] = ["将二维码对准扫码框中心", defaultScanError];
  // One text for each case: "bottom" is trimmed and kept, "error" is empty, and "top" is no
  // string.
  expect(scanTipsFromText('{"bottom":" 扫这里 ","error":"","top":5}')).toEqual({
    top,
    bottom: "扫这里",
    error,
  });
  expect(scanTipsFromText("[]").top).toBe(top);
});
