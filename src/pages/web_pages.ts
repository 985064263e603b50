import { isJsonMap } from "../core/json/schema.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";

type JsonMap = Record<string, unknown>;

export interface WebPageArguments {
  url: string;
  /** Of the app's title bar; an empty one makes room for the page's own. */
  title?: string;
  /** `url` is not an address but HTML, such as a payment form. */
  htmlCode?: boolean;
  /** A pay channel leads there: it may open another app at once, and ask with the browser's own dialogs. */
  isPayment?: boolean;
  /** What the page can ask for. */
  webParams?: JsonMap;
  parameters?: JsonMap;
  /** Whether the app covers the page until it is ready. */
  showAppLoading?: boolean;
  /** Goes with what is bought on the page. */
  buyParams?: JsonMap;
}

const mapOf = (value: unknown): JsonMap => (isJsonMap(value) ? value : {});

const off = ["false", "0", "no", "off"];

/**
 * A page of the web, inside the app. It answers true when it has been left with something done, such as paid, and false
 * when it belongs to another app for which the user hasn't left.
 */
export const openWebPage = pageOpener<WebPageArguments, unknown>("/customModel", (jump, isOwn) => ({
  url: idText(jump.url),
  title: idText(jump.title ?? "赛澜汇"),
  htmlCode: isOwn && jump.htmlCode === true,
  isPayment: isOwn && jump.isPayment === true,
  webParams: mapOf(jump.webParams),
  parameters: mapOf(jump.parameters),
  showAppLoading: !off.includes(String(jump.showAppLoading).trim().toLowerCase()),
  buyParams: mapOf(jump.buyParams),
}));
