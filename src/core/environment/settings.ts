/**
 * What belongs to a build and not to the code. A build replaces single values through Vite's environment, in a file
 * such as `.env.production.local`:
 *
 * - VITE_BACKEND: "demo" (the app's own origin; the default of a development build) or "live"
 * - VITE_CHANNEL: the channel through which this build is handed out
 * - VITE_CAPTCHA_FREE_PHONE: the test number that needs no picture code
 *
 * One for the live backend also names its addresses and keys, each by its name below, such as
 * VITE_BASE_URL, VITE_TEST_BASE_URL or VITE_LOG_KEY. What follows from another address goes along with it.
 *
 * The key pair for the backend lies in `public/assets/certificate/`, as "public.pem" and "private.pem".
 */
const environment: Partial<ImportMetaEnv> = import.meta.env ?? {};

const backend = environment.VITE_BACKEND ?? (environment.DEV ? "demo" : "live");

/** What a build for the live backend may name otherwise. */
const ofLive = (name: string, usual: string): string =>
  String((backend === "live" && environment[`VITE_${name}`]) || usual);

interface Hosts {
  api: string;
  socket: string;
  /** The old H5 site lies below "/m", the new one at the top. */
  web: string;
  publisher: string;
}

function addressesOn({ api, socket, web, publisher }: Hosts, prefix = "") {
  const oldWeb = ofLive(`${prefix}WEB_BASE`, `${web}/m/#`);
  const newWeb = ofLive(`${prefix}NEWWEB_BASE`, `${web}/#`);
  const moduleLook = "from=app&hideNavi=1&stateStyle=1";
  const usual = {
    BASE_URL: api,
    SOCKET_URL: `${socket}/websocket`,
    WEB_BASE: oldWeb,
    NEWWEB_BASE: newWeb,
    VIPCENTER_URL: `${newWeb}/vip/center?${moduleLook}`,
    BAOLENG_URL: `${newWeb}/model/cool/list?${moduleLook}`,
    FANGANFENBU_URL: `${newWeb}/model/expertPlan/list?${moduleLook}`,
    JIHUADAN_URL: `${newWeb}/cycle/list-zq?${moduleLook}`,
    YIJIANFANKUI_URL: `${oldWeb}/helpFeedBack?appLogin=true&from=app`,
    FABUDUAN_BASE: `${publisher}/#`,
  };
  const named = Object.entries(usual).map(([name, address]) => [name, ofLive(prefix + name, address)]);
  return Object.fromEntries(named) as typeof usual;
}

export type AddressName = keyof ReturnType<typeof addressesOn>;

const ownOrigin = globalThis.location?.origin ?? "http://localhost";

const demo: Hosts = {
  api: ownOrigin,
  socket: ownOrigin.replace(/^http/, "ws"),
  web: `${ownOrigin}/h5`,
  publisher: `${ownOrigin}/h5/publisher`,
};
const live: Hosts = {
  api: "https://api.example.com",
  socket: "wss://socket.example.com",
  web: "https://web.example.com",
  publisher: "https://publisher.example.com",
};
const test: Hosts = {
  api: "https://api.test.example.com",
  socket: "wss://socket.test.example.com",
  web: "https://web.test.example.com",
  publisher: "https://publisher.test.example.com",
};

const main = backend === "demo" ? demo : live;

export const Settings = {
  /** With the demo backend the app opens pages by their address, and shows its parts at "/#/test". */
  isDemo: backend === "demo",
  addresses: { prod: addressesOn(main), test: addressesOn(test, "TEST_") },
  /** Agreements and policies stand below this address in every environment. */
  agreementBase: ofLive("AGREEMENT_BASE", `${main.web}/agreements`),
  /** Where shared links lead as long as the backend names no other place. */
  shareBase: backend === "demo" ? ownOrigin : ofLive("SHARE_BASE", "https://share.example.com"),
  appId: "pao-an",
  channel: String(environment.VITE_CHANNEL ?? "official"),
  captchaFreePhone: String(environment.VITE_CAPTCHA_FREE_PHONE ?? ""),
  /** The backend's log reader has the same key; its first 32 characters count. */
  logKey: ofLive("LOG_KEY", "JwvDWRgqZDpKXddcdCeHYPXRfBcr7BZxL"),
  /** Lets a development build log from its first moment on, before the user has agreed to anything. */
  logsBeforeConsent: environment.DEV === true,
  /** The server writes share codes with these. */
  shareCode: {
    key: ofLive("SHARE_CODE_KEY", "QmRwPsdlv%gb5912"),
    iv: ofLive("SHARE_CODE_IV", "8147Pemvod&rtxqz"),
  },
  weChat: {
    appId: ofLive("WECHAT_APP_ID", "wx5c71ab30e94f1d82"),
    universalLink: ofLive("WECHAT_LINK", "https://link.example.com/app/"),
  },
  analyticsKey: ofLive("ANALYTICS_KEY", "a0b91e7c2f35d8046ce1b7a9"),
  /** Whether the main tabs have 发现. */
  isDiscoverTabOn: true,
};
