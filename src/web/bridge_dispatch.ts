import { tryDecodeJsonMap } from "../core/json/json_text.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { PhotoUtil } from "../media/photo_util.tsx";
import { buyOutsideOrder, payForPage } from "../pay/h5_purchase.ts";
import { saveImageUrlToGallery } from "../ui/images/save_image.ts";
import type { CustomModelPageController } from "./custom_model_page_controller.ts";
import type { WebPageController } from "./main_center_web_page_controller.ts";
import type { JsonMap, WebPayController } from "./web_pay_controller.ts";

/** `origin` is that of the page that has sent the message, and hears the answer. */
type Action<Page> = (page: Page, message: JsonMap, origin: string) => unknown;
type Actions<Page> = Record<number, Action<Page>>;

const textOf = (value: unknown): string => (typeof value === "string" ? value : "");

/** What a page may ask for: the types of its messages. */
const Wish = {
  login: 1,
  buyOrder: 2,
  share: 3,
  uploadPicture: 4,
  savePicture: 5,
  leave: 6,
  payChannels: 7,
  pay: 8,
  statusBarTop: 9,
  params: 10,
  goBack: 11,
  ready: 14,
  statusBarStyle: 15,
  source: 16,
  webParams: 99,
} as const;

const buyOrder =
  ({ sendsNumber }: { sendsNumber: boolean }): Action<WebPayController> =>
  (page, { orderId }, origin) =>
    page.sell(origin, (onPaidLate) =>
      buyOutsideOrder(orderId, { kefuId: page.args.buyParams?.kefuId, sendsNumber, onPaidLate }),
    );

/** What the app does for every page. */
const actions: Actions<WebPayController> = {
  [Wish.login]: (page, message, origin) => page.sendLoginInfo(origin, message),
  [Wish.buyOrder]: buyOrder({ sendsNumber: false }),
  [Wish.share]: (page, message) => page.shareFromPage(message),
  [Wish.uploadPicture]: (page, _, origin) =>
    PhotoUtil.pickAndUpload(({ url }) => page.sendUploadedImage(origin, url)),
  [Wish.savePicture]: (_, { url }) => typeof url === "string" && saveImageUrlToGallery(url),
  [Wish.leave]: (page) => page.leave(),
  [Wish.payChannels]: (page, _, origin) => page.sendPayChannels(origin),
  [Wish.pay]: (page, message, origin) =>
    page.sell(origin, (onPaidLate) =>
      payForPage(message, { mayRunChannels: page.runsPayChannels, onPaidLate }),
    ),
  [Wish.statusBarTop]: (page, _, origin) => page.sendStatusBarTop(origin),
  [Wish.params]: (page, _, origin) => page.sendParams(origin),
  [Wish.goBack]: (page) => page.goBack({ force: true, result: true }),
};

const actionsOfCentre: Actions<WebPageController> = {
  ...actions,
  [Wish.buyOrder]: buyOrder({ sendsNumber: true }),
};

/** The page in the middle of the main tabs can't ask for these. */
const actionsOfCustomModel: Actions<CustomModelPageController> = {
  ...actions,
  [Wish.ready]: (page) => page.setReady(),
  [Wish.statusBarStyle]: (page, { style }) => page.setStatusBarStyle(textOf(style) || "0"),
  [Wish.source]: (page, { soruceId, sourceName }) => page.setSource(textOf(soruceId), textOf(sourceName)),
  [Wish.webParams]: (page, _, origin) => page.sendWebParams(origin),
};

/** These touch nothing of the user's and order nothing. */
const harmless: ReadonlySet<number> = new Set([
  Wish.leave,
  Wish.statusBarTop,
  Wish.params,
  Wish.goBack,
  Wish.ready,
  Wish.statusBarStyle,
  Wish.webParams,
]);

/** These open a sheet, a picker or another app. */
const opening: ReadonlySet<number> = new Set([Wish.buyOrder, Wish.share, Wish.uploadPicture, Wish.pay]);

function dispatch<Page extends WebPayController>(
  page: Page,
  actions: Actions<Page>,
  text: string,
  origin: string,
): void {
  const message = tryDecodeJsonMap(text);
  const type = Number.isInteger(message?.type) ? Number(message!.type) : 0;
  const isAllowed = opening.has(type)
    ? page.mayOpenPages(origin)
    : page.isTrusted(origin) || (harmless.has(type) && page.isOpenedPage(origin));
  if (message && isAllowed) void actions[type]?.(page, message, origin);
}

/** The bridge of the page in the middle of the main tabs. */
export const WebPayRequestHandler = {
  handle(page: WebPageController, text: string, origin: string): void {
    dispatch(page, actionsOfCentre, text, origin);
  },

  /** The page counts as a station on the user's way only while it leads somewhere. */
  async jump(text: string): Promise<void> {
    const { soruceId, sourceName } = tryDecodeJsonMap(text) ?? {};
    const name = textOf(sourceName);
    if (name !== "") PageTrailService.recordPage(PageType.custom, textOf(soruceId), name);
    await AppRouter.pushJson(text);
    if (name !== "") PageTrailService.leave(PageType.custom, textOf(soruceId));
  },
};

/** The bridge of every other page. */
export const CustomModelPayHandler = {
  handle(page: CustomModelPageController, text: string, origin: string): void {
    dispatch(page, actionsOfCustomModel, text, origin);
  },
};
