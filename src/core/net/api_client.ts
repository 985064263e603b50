import { handIn } from "../../kit/hand_in.ts";
import { pause } from "../../kit/pause.ts";
import { Single } from "../../kit/tasks.ts";
import { showToastMessage, Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { PackageInfo } from "../../platform/package_info.ts";
import { EnvConfig } from "../environment/env_config.ts";
import { Settings } from "../environment/settings.ts";
import { tryDecodeJsonMap } from "../json/json_text.ts";
import type { Schema } from "../json/schema.ts";
import { ReplyOrder } from "../reply_order.ts";
import { Session } from "../session.ts";
import { ApiResponse, expiredLoginCode, realNameCode, unreadableCode } from "./api_response.ts";
import { DeviceIdentityStore } from "./device_identity.ts";
import { envelopeMessageOr, showFailure } from "./error_text.ts";
import { takeFirstAnswer } from "./first_request.ts";
import { loadCipher } from "./late_cipher.ts";
import { RequestLog } from "./request_log.ts";
import { requestText, TransportError } from "./text_request.ts";

interface PostOptions<T> {
  /** Reads the reply's data; without it the data comes as it is. */
  model?: Schema<T>;
  data?: unknown;
  /** Through the encrypted gateway, as most calls go. */
  encrypted?: boolean;
  /** Shows the server's tip when the call fails. */
  showToast?: boolean;
}

const gatewayPath = "/h5/pao/inter";
const uploadPath = "/resource/rse-img-do/uploads";
/** A browser doesn't tell when a picture has left, so the wait for the answer covers the sending too. */
const uploadPatienceMs = 120_000;

const noAnswerCode = -1;
const failureText = "请求失败";
const unreadableReply = ApiResponse.failed(unreadableCode, failureText, failureText);

const manyRecords = 500;

type JsonMap = Record<string, unknown>;

/** The one client through which every feature talks to the backend. It never throws. */
class NetworkClient {
  /** Sent with every call; pages in the web container get them too. */
  readonly headers = this.defaultHeaders();
  /** Tells the user that a call needs the real-name check, and leads there. */
  readonly askForRealName = handIn("the real-name check", async (): Promise<unknown> => undefined);
  private readonly realNameStep = new Single();

  defaultHeaders(): Record<string, string> {
    return { appid: Settings.appId, appId: Settings.appId, channel: Settings.channel };
  }

  /** A header takes Latin letters only, and some phones have Chinese names. */
  setHeader(name: string, value: string): void {
    this.headers[name] = value.replace(/[^ -~]/g, "?");
  }

  /** Tells the backend which device calls and for whom. */
  async applyIdentityHeaders(token = Session.token): Promise<void> {
    // At once: a login that is late with its ids must not bring back its token after a logout.
    this.setHeader("Authorization", token);
    const [uuid, installId] = await Promise.all([
      DeviceIdentityStore.uuid(),
      DeviceIdentityStore.installId(),
    ]);
    this.setHeader("uuid", uuid);
    this.setHeader("slhid", installId);
    this.setHeader("version", PackageInfo.version);
  }

  /** A call that fails shows the server's tip, unless the app asks by itself (`Unasked`). */
  post<T = unknown>(path: string, options: PostOptions<T> = {}): Promise<ApiResponse<T>> {
    const { model, data = null, encrypted = true, showToast = true } = options;
    const isUnasked = Unasked.isRunning;
    return withoutThrowing(path, async () => {
      const question = ReplyOrder.next();
      const envelope = encrypted ? await this.callGateway(path, data) : await this.callPlainly(path, data);
      if (!envelope) {
        console.debug(`AppNetwork.post error: ${path}, no JSON object`);
        return unreadableReply;
      }
      const reply = ReplyOrder.read(question, () => ApiResponse.fromEnvelope(envelope, model));
      const [fault, ...others] = reply.leftOut ?? [];
      if (fault)
        console.debug(`AppNetwork.post error: ${path}, rows left out: ${fault}, and ${others.length} more`);
      // Reading so much has used up this frame: the page draws it in the next.
      if (Array.isArray(reply.data) && reply.data.length >= manyRecords) await pause();
      if (isUnasked) return reply;
      if (showToast && !reply.success && reply.tip !== "") Toasts.showReason(reply.tip);
      else if (!encrypted && reply.code === realNameCode) await this.realNameStep.run(this.askForRealName);
      return reply;
    });
  }

  /** Like `post`, for what the user is waiting for: a call that fails without a tip says so as well. */
  async submit<T = unknown>(path: string, options: PostOptions<T> = {}): Promise<ApiResponse<T>> {
    const isUnasked = Unasked.isRunning;
    const reply = await this.post(path, options);
    const hasAskedForRealName = reply.code === realNameCode && options.encrypted === false;
    if (!reply.success && !isUnasked && !hasAskedForRealName) showFailure(reply);
    return reply;
  }

  /** Sends pictures and other files; the reply's data tells their addresses. */
  async uploadImages(form: FormData, { showToast = true } = {}): Promise<ApiResponse<unknown>> {
    const reply = await withoutThrowing(uploadPath, async () => {
      const envelope = tryDecodeJsonMap(
        await this.send(uploadPath, { body: form, patienceMs: uploadPatienceMs }),
      );
      return envelope ? ApiResponse.fromEnvelope(envelope) : unreadableReply;
    });
    if (!reply.success && showToast) {
      showToastMessage(reply.tip || envelopeMessageOr(reply, failureText));
      if (reply.code === expiredLoginCode) Session.renewIfExpired();
    }
    return reply;
  }

  private async callPlainly(path: string, data: unknown): Promise<JsonMap | null> {
    const body = JSON.stringify({ d: data, m: "" });
    const ahead = takeFirstAnswer({
      address: addressOf(path),
      body,
      headers: Object.fromEntries(jsonHeaders(this.defaultHeaders())),
    });
    const early = ahead && tryDecodeJsonMap(await ahead);
    if (early && ApiResponse.fromEnvelope(early).success) return early;
    return tryDecodeJsonMap(await this.send(path, { body }));
  }

  private async callGateway(path: string, data: unknown): Promise<JsonMap | null> {
    const cipher = await loadCipher();
    const body = JSON.stringify({ uri: path, m: await cipher.encryptPayload(data) });
    const sending = this.send(gatewayPath, { body, businessPath: path });
    const text = await sending.catch((error) => cipher.passOn(error));
    const reply = await cipher.decryptToMap(text);
    if (!reply) cipher.forgetKeys();
    return reply;
  }

  private send(path: string, { body, businessPath = path, patienceMs }: Sending): Promise<string> {
    const address = addressOf(path);
    const headers = jsonHeaders(this.headers);
    if (body instanceof FormData) headers.delete("Content-Type");
    return RequestLog.follow({ address, businessPath, headers: this.headers, body: String(body) }, () =>
      requestText(address, { method: "POST", headers, body, patienceMs }),
    );
  }
}

const addressOf = (path: string) => EnvConfig.baseUrl.replace(/\/+$/, "") + path;

function jsonHeaders(values: Record<string, string>): Headers {
  const headers = new Headers({ "Content-Type": "application/json" });
  // One by one, since "appid" and "appId" are the same header and a browser would join their values.
  for (const [name, value] of Object.entries(values)) headers.set(name, value);
  return headers;
}

interface Sending {
  body: string | FormData;
  /** The real path of a call through the gateway. */
  businessPath?: string;
  patienceMs?: number;
}

type Call<T> = () => Promise<ApiResponse<T>>;

async function withoutThrowing<T>(path: string, call: Call<T>): Promise<ApiResponse<T>> {
  const { token } = Session;
  const isStillHere = Session.markPlace();
  const reply = await replyOrFailure(path, call);
  if (reply.code === expiredLoginCode && !reply.isForeign) Session.noteRefused(token, isStillHere);
  return reply;
}

async function replyOrFailure<T>(path: string, call: Call<T>): Promise<ApiResponse<T>> {
  try {
    return await call();
  } catch (error) {
    if (error instanceof TransportError) {
      console.debug(`AppNetwork.post ${error.name}: ${path}, ${error.message}, status=${error.status}`);
      return {
        ...ApiResponse.failed(error.status ?? noAnswerCode, error.message),
        isForeign: isForeign(error),
      };
    }
    console.debug(`AppNetwork.post error: ${path}, ${error}`);
    return ApiResponse.failed(unreadableCode, failureText);
  }
}

/** An expired login may be refused before the backend's own code runs, and so without its envelope, but not with a web page. */
function isForeign({ status, body }: TransportError): boolean {
  if (body === null) return false;
  return status === expiredLoginCode ? /^\s*</.test(body) : tryDecodeJsonMap(body)?.c === undefined;
}

export const AppNetwork = new NetworkClient();
