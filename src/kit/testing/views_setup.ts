import { cleanup, configure } from "@testing-library/react";
import { afterEach } from "vitest";

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });
configure({ asyncUtilTimeout: 10_000 }); // see `waitFor` in setup.ts

afterEach(async () => {
  cleanup();
  await Promise.resolve(); // controllers close once React has settled
});
