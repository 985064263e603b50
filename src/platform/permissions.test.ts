/*
 * Checks that an opened camera decides the answer of `request`: asked afterwards, `status` would
 * turn "prompt" into "denied".
 */
import { expect, test, vi } from "vitest";
import { PermissionHelper } from "./permissions.ts";

test("whoever gets the camera may use it, also where the browser says later that it has to ask", async () => {
  vi.stubGlobal("navigator", {
    permissions: { query: async () => ({ state: "prompt" }) },
    mediaDevices: { getUserMedia: async () => ({ getTracks: () => [] }) },
  });
  expect(await PermissionHelper.request("camera")).toBe("granted");
});
