/*
 * Turns a scanned text into one of five actions without carrying any out. The text must be an http
 * or https address on a host of the operator; then its path, or for a general address its
 * scanType, picks the branch that reads the rest. Whatever fails on the way becomes an
 * "unsupported" action with a message, so callers get a value instead of an exception for a
 * malformed code. Addresses nested in a web code, or in the arguments for a page that shows web
 * content, pass the same host check.
 */
import { isOperatorHost } from "../../core/environment/own_hosts.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { pathOf } from "../../core/navigation/live_room_path.ts";
import { openWebPage } from "../../pages/web_pages.ts";

/** The kinds of a general address, which names in its query what it leads to. */
const ScanType = { web: 100, business: 101, appRoute: 102 } as const;

/** What a scanned code leads to. */
export type ScanAction =
  | { type: "customer"; serviceId: number; kefuId?: number }
  | { type: "groupApply"; groupDialogId: number }
  | { type: "web"; url: string; title?: string }
  | { type: "appRoute"; path: string; params: Record<string, unknown> }
  | { type: "unsupported"; message: string };

export const defaultScanError = "当前二维码不可识别，请扫描“在线客服码”或“群聊码”";

const unsupportedScanAction = (message = defaultScanError): ScanAction => ({
  type: "unsupported",
  message,
});

/** Only codes of the operator are taken, since anybody can stick a code anywhere. */
export function parseScanResult(scanned: string): ScanAction {
  const text = scanned.trim();
  if (text === "") return unsupportedScanAction("二维码内容为空");
  const address = allowedAddress(text);
  if (!address) return unsupportedScanAction();
  const { pathname, searchParams } = address;
  // The two /kefu patterns can't both match: "apply-9" is not all digits. A trailing slash is
  // allowed in each, but anything further, such as "/kefu/5/x", is not.
  const groupDialogId = /^\/kefu\/apply-(\d+)\/?$/.exec(pathname)?.[1];
  if (groupDialogId !== undefined) return groupApplyScanAction(groupDialogId);
  const serviceId = /^\/kefu\/(\d+)\/?$/.exec(pathname)?.[1];
  if (serviceId !== undefined) return customerScanAction(serviceId, searchParams);
  if (!/^\/app\/scan\/?$/.test(pathname)) return unsupportedScanAction();
  // A missing scanType becomes 0 and a word becomes NaN. Neither equals a case, so both end in the
  // default.
  switch (Number(searchParams.get("scanType"))) {
    case ScanType.web:
      return parseWebScan(address);
    case ScanType.business:
      return parseBusinessScan(address);
    case ScanType.appRoute:
      return parseAppRouteScan(address);
    default:
      return unsupportedScanAction("暂不支持该二维码类型");
  }
}

/**
 * Runs the whole parser, so the scan page accepts just what the flow can act on afterwards.
 */
export const isScanTextSupported = (text: string): boolean => parseScanResult(text).type !== "unsupported";

/**
 * The protocol of a URL includes its colon. The hostname leaves out the port and any user name, so
 * neither can pass for the host.
 */
const isAllowedScanHost = ({ protocol, hostname }: URL): boolean =>
  /^https?:$/.test(protocol) && isOperatorHost(hostname);

const allowedAddress = (text: string): URL | null => {
  // new URL() throws on plain text such as "红星", hence the question first.
  const address = URL.canParse(text) ? new URL(text) : null;
  return address && isAllowedScanHost(address) ? address : null;
};

function parseBusinessScan({ searchParams }: URL): ScanAction {
  switch (searchParams.get("action")?.trim().toLowerCase()) {
    case "kefu":
      return customerScanAction(searchParams.get("serviceId"), searchParams);
    case "groupapply":
      return groupApplyScanAction(searchParams.get("groupDialogId"));
    default:
      return unsupportedScanAction("暂不支持该业务二维码");
  }
}

function parseWebScan(scanned: URL): ScanAction {
  // A missing url becomes "", which is no address without a base, and is refused like a foreign
  // host.
  const target = allowedAddress(scanned.searchParams.get("url")?.trim() ?? "");
  if (!target) return unsupportedScanAction("二维码链接不受支持");
  // set() replaces a parameter of the same name and appends a new one: "?a=1&c=4" with the extras
  // a=2 and b=3 becomes "?a=2&c=4&b=3".
  for (const [name, value] of extraScanParams(scanned)) target.searchParams.set(name, value);
  return { type: "web", url: target.href, title: scanned.searchParams.get("title")?.trim() || undefined };
}

const webPagePaths = [openWebPage.path, "/web", "/my/vip"];

function parseAppRouteScan(scanned: URL): ScanAction {
  const { searchParams } = scanned;
  const path = searchParams.get("path")?.trim() ?? "";
  // Exactly one slash must lead, since "//evil.com" would name another host wherever it is read as
  // an address.
  if (!/^\/(?!\/)/.test(path)) return unsupportedScanAction("二维码路由格式错误");
  const title = searchParams.get("title")?.trim();
  const given = searchParams.get("arguments")?.trim();
  // Leaving out the arguments is fine and gives an empty map. Arguments that are given but hold no
  // map, such as "[]", refuse the code.
  const decoded = given ? tryDecodeJsonMap(given) : {};
  if (!decoded) return unsupportedScanAction("二维码参数格式错误");
  // Nulls are dropped before the merge, where they would otherwise overwrite an extra or the title
  // of the same name.
  const present = Object.entries(decoded).filter(([, value]) => value !== null);
  // Later spreads win: the extras give way to the title, and both give way to the arguments. A url
  // can come only from the arguments, because extraScanParams() leaves that name out.
  const params: Record<string, unknown> = {
    ...Object.fromEntries(extraScanParams(scanned)),
    ...(title && { title }),
    ...Object.fromEntries(present),
  };
  if (!webPagePaths.includes(pathOf(path))) return { type: "appRoute", path, params };
  // What a web page shows is bound by the same rule as the code.
  if (params.url !== undefined && !allowedAddress(String(params.url)))
    return unsupportedScanAction("二维码链接不受支持");
  return { type: "appRoute", path, params };
}

function customerScanAction(id: string | null, query: URLSearchParams): ScanAction {
  const serviceId = parsePositiveId(id);
  if (serviceId === undefined) return unsupportedScanAction("二维码缺少客服组ID");
  return { type: "customer", serviceId, kefuId: parsePositiveId(query.get("kefuId")) };
}

function groupApplyScanAction(id: string | null): ScanAction {
  const groupDialogId = parsePositiveId(id);
  if (groupDialogId === undefined) return unsupportedScanAction("二维码缺少群聊ID");
  return { type: "groupApply", groupDialogId };
}

function parsePositiveId(text: string | null): number | undefined {
  // Takes digits with an optional plus sign, so "+7" gives 7, while "-7", "1.5" and a missing
  // value count as 0. As ids start at 1, 0 gives undefined.
  const id = /^\+?\d+$/.test(text?.trim() ?? "") ? Number(text) : 0;
  return id >= 1 ? id : undefined;
}

/**
 * The names that the parser reads for itself. One that it reads but that is missing here would
 * also travel on to the target page as an extra.
 */
const ownNames = [
  "scanType",
  "action",
  "url",
  "title",
  "path",
  "arguments",
  "kefuId",
  "serviceId",
  "groupDialogId",
];

/** What the address carries for the page behind it. */
const extraScanParams = ({ searchParams }: URL): [string, string][] =>
  [...searchParams].filter(([name]) => !ownNames.includes(name));
