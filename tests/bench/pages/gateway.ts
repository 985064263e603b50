/*
 * Puts a function on `window` that fetches one large reply through the gateway and gives the
 * elapsed milliseconds, the reply's size in bytes and the longest gap between two frames.
 * Environment and keys load first, so `ms` leaves them out.
 */
import { EnvConfig } from "../../../src/core/environment/env_config.ts";
import { AppNetwork } from "../../../src/core/net/api_client.ts";
import { PayloadCipher } from "../../../src/core/net/payload_cipher.ts";

/** Reads a large reply through the encrypted gateway, while the page goes on drawing. */
async function readEncryptedReply() {
  await EnvConfig.load();
  await PayloadCipher.loadKeys();
  let longestFrame = 0;
  let last = performance.now();
  let isDone = false;
  requestAnimationFrame(function frame(now) {
    longestFrame = Math.max(longestFrame, now - last);
    last = now;
    if (!isDone) requestAnimationFrame(frame);
  });
  const startedAt = performance.now();
  const reply = await AppNetwork.post("/match/app-fb-do/matchAll", { data: {} });
  // Ends the frame loop, which would otherwise request frames for as long as the page lives.
  isDone = true;
  const bytes = new TextEncoder().encode(JSON.stringify(reply.data)).length;
  return { ms: performance.now() - startedAt, bytes, longestFrame };
}

Object.assign(window, { readEncryptedReply });
