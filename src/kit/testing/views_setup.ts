import { cleanup, configure } from "@testing-library/react";
import { afterAll, afterEach } from "vitest";
import { forgetLastTap, ignoreTaps } from "../double_tap.ts";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
configure({ asyncUtilTimeout: 10_000 }); // see `waitFor` in setup.ts

afterEach(async () => {
  cleanup();
  forgetLastTap(); // it would look for its button in the middle of the next test
  await Promise.resolve(); // controllers close once React has settled
});

afterAll(ignoreTaps);
