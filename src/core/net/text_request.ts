/** A request that brought no usable answer. */
export class TransportError extends Error {
  override name = "TransportError";

  constructor(
    message: string,
    /** The HTTP status and the text that came with it, when there was an answer. */
    readonly status: number | null = null,
    readonly body: string | null = null,
  ) {
    super(message);
  }
}

const silenceMs = 10_000;

interface TextRequest extends RequestInit {
  /** How long the answer may take to begin. */
  patienceMs?: number;
}

/** The text that `address` answers. Ends with a `TransportError` when the backend is silent for ten seconds. */
export async function requestText(
  address: string,
  { patienceMs = silenceMs, ...request }: TextRequest = {},
): Promise<string> {
  const abort = new AbortController();
  const giveUp = () => abort.abort(new TransportError("网络超时，请稍后重试"));
  let timer = setTimeout(giveUp, patienceMs);
  const waitAgain = () => {
    clearTimeout(timer);
    timer = setTimeout(giveUp, silenceMs);
  };
  try {
    const reply = await fetch(address, { ...request, signal: abort.signal });
    const text = await readText(reply, waitAgain);
    if (!reply.ok) throw new TransportError(`服务器异常（${reply.status}）`, reply.status, text);
    return text;
  } catch (error) {
    throw error instanceof TransportError ? error : new TransportError("网络错误，请检查网络连接");
  } finally {
    clearTimeout(timer);
  }
}

/** A slow phone may take long over a big reply, as long as something arrives. */
async function readText({ body }: Response, onChunk: () => void): Promise<string> {
  if (!body) return "";
  const chunks = body.getReader();
  const decoder = new TextDecoder();
  let text = "";
  while (true) {
    onChunk();
    const { done, value } = await chunks.read();
    if (done) return text + decoder.decode();
    text += decoder.decode(value, { stream: true });
  }
}
