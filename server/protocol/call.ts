/*
 * Turns a post into one Call, whether its body is a form, plain JSON or an encrypted envelope, so
 * that the code behind it handles all three alike.
 */
import type { IncomingMessage } from "node:http";
import { buffer } from "node:stream/consumers";
import type { Content } from "../answers.ts";
import type { PayloadCipher } from "./payload_cipher.ts";

const gateway = "/h5/pao/inter";

/** A post of the app, however it came. */
export interface Call {
  path: string;
  data: unknown;
  encrypted: boolean;
}

export interface UploadedFile extends Content {
  name: string;
}

export async function readCall(path: string, request: IncomingMessage, cipher: PayloadCipher): Promise<Call> {
  const body = await buffer(request);
  const type = request.headers["content-type"] ?? "";
  if (type.startsWith("multipart/form-data"))
    return { path, data: await readFiles(body, type), encrypted: false };
  const json = JSON.parse(body.toString());
  // A d that is null or absent becomes {}, while 0, false and an empty text stay as they are.
  if (path !== gateway) return { path, data: json.d ?? {}, encrypted: false };
  // The real path stands readable in uri, and only m is encrypted. The flag makes the server
  // encrypt the reply too.
  return { path: json.uri, data: JSON.parse(cipher.decryptRequest(json.m)).d ?? {}, encrypted: true };
}

/** The files of a form; its other members tell the backend nothing. */
async function readFiles(body: Buffer, type: string): Promise<UploadedFile[]> {
  // The content type has to come along, as it names the boundary between the parts.
  const form = await new Response(new Uint8Array(body), { headers: { "content-type": type } }).formData();
  const files = [...form.values()].filter((value) => typeof value !== "string");
  return Promise.all(
    files.map(async (file) => ({
      name: file.name,
      type: file.type,
      body: Buffer.from(await file.arrayBuffer()),
    })),
  );
}
