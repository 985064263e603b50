import { requestText } from "./text_request.ts";

let askedAhead: ReturnType<typeof request> | undefined;

const request = (cache: RequestCache) =>
  Promise.all(["public", "private"].map((name) => requestText(`/assets/certificate/${name}.pem`, { cache })));

/** For a first start, which needs them as soon as there is a cipher that can read them. */
export function askForKeyFiles(): void {
  askedAhead = request("default");
  askedAhead.catch(() => {}); // the cipher asks again
}

/** The backend's public key and the app's private one, as texts. */
export async function fetchKeyFiles(cache: RequestCache): Promise<string[]> {
  const asked = askedAhead;
  askedAhead = undefined;
  return asked ?? request(cache);
}
