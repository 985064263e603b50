/*
 * Checks that neither a refused reply nor a wrong file gets as far as a worker: one has status
 * 404, the other begins with "<ht" instead of "PAG".
 */
import { expect, test, vi } from "vitest";
import { showPagAnimation } from "./pag_animation.ts";

test.each([
  ["is missing", new Response(null, { status: 404 })],
  ["is something else", new Response("<html>")],
])("a file that %s shows nothing, and starts no player", async (_, reply) => {
  vi.stubGlobal("Worker", vi.fn());
  vi.stubGlobal("fetch", async () => reply);
  const place = document.createElement("div");
  const animation = showPagAnimation(place, "/button.pag");
  animation.setPlaying(true);
  // Gives the fetch time to end.
  await new Promise((resolve) => setTimeout(resolve));
  expect(Worker).not.toHaveBeenCalled();
  animation.dispose();
  expect(place.innerHTML).toBe("");
});
