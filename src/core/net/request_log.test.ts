/*
 * Checks which calls `RequestLog` writes down, in how much detail, and that the login is masked.
 * `recordsOf` sends a call that is bound to fail through `follow` and gathers what the spied
 * `AppLogger` was told, infos before errors, so a logged call gives its request first and its
 * failure second. The tests share one `RequestLog`, so its switch is turned off again after each
 * of them.
 */
import { afterEach, expect, test, vi } from "vitest";
import { AppLogger } from "../log/app_logger.ts";
import { previewOf, RequestLog } from "./request_log.ts";
import { TransportError } from "./text_request.ts";

const token = "s3cret-t0ken";

async function recordsOf(businessPath: string) {
  // Spying again gives the spy that is already there; uncleared, it would hand the records of
  // earlier calls to the next one.
  const info = vi.spyOn(AppLogger, "info").mockClear();
  const error = vi.spyOn(AppLogger, "error").mockClear();
  // The token stands in the address, a header, the body and a JSON text inside the body, where its
  // quotes are escaped.
  const request = {
    address: `https://api.example.com/x?token=${token}&id=1`,
    businessPath,
    headers: { Authorization: token, uuid: "u" },
    body: JSON.stringify({ d: { token, tokenCode: token, id: 1 }, inner: JSON.stringify({ token }) }),
  };
  const sending = RequestLog.follow(request, () => Promise.reject(new TransportError("x", 500, `{"a":1}`)));
  await expect(sending).rejects.toThrow("x");
  const records = [...info.mock.calls, ...error.mock.calls];
  expect(JSON.stringify(records)).not.toContain(token);
  return records.map(([tag, , data]) => ({ tag, data }));
}

afterEach(() => {
  RequestLog.logsEverything = false;
});

test("live calls are logged in full and polling in short, without the login", async () => {
  expect(await recordsOf("/user/info")).toEqual([]);
  const [polling, pollingError] = await recordsOf("/match/app-fb-do/matchCustom");
  expect(polling).toEqual({
    tag: "Network.Polling.Request",
    data: {
      method: "POST",
      url: "https://api.example.com/x?token=***&id=1",
      businessPath: "/match/app-fb-do/matchCustom",
      polling: true,
    },
  });
  expect(pollingError).toMatchObject({ tag: "Network.Polling.Error", data: { statusCode: 500 } });
  // The error did bring a body, but polling isn't logged in full, so only the status is kept.
  expect(pollingError!.data).not.toHaveProperty("responseBodyFull");

  const [live, liveError] = await recordsOf("/plan/app-live/enter");
  expect(live).toMatchObject({
    tag: "Network.Request",
    data: { headers: { Authorization: "***", uuid: "u" }, query: { token: "***", id: "1" }, polling: false },
  });
  expect(liveError).toMatchObject({ tag: "Network.Error", data: { responseBodyFull: '{"a":1}' } });

  // Now `inFull` holds for each path: polling gets its body, and "/user/info", silent before,
  // gives a request and an error.
  RequestLog.logsEverything = true;
  expect((await recordsOf("/match/app-fb-do/matchCustom"))[0]).toHaveProperty("data.bodyFull");
  expect(await recordsOf("/user/info")).toHaveLength(2);
});

test("a long body is cut", () => {
  const cut = previewOf("body", "x".repeat(30_000));
  expect(cut).toMatchObject({ truncated: true, fullTruncated: true, bodyLength: 30_000 });
  expect(cut.bodyPreview).toBe(`${"x".repeat(1_200)}...`);
  expect(cut.bodyFull).toHaveLength(20_000);
  // Exactly 1,200 characters is still whole, as the limit is compared with `>`; `fullTruncated` is
  // then left out rather than false.
  expect(previewOf("body", "x".repeat(1_200))).toEqual({
    bodyPreview: "x".repeat(1_200),
    bodyFull: "x".repeat(1_200),
    truncated: false,
    bodyLength: 1_200,
  });
});
