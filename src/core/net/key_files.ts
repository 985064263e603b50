import { requestText } from "./text_request.ts";

/** The backend's public key and the app's private one, as texts. */
export const fetchKeyFiles = (cache: RequestCache): Promise<string[]> =>
  Promise.all(["public", "private"].map((name) => requestText(`/assets/certificate/${name}.pem`, { cache })));
