/*
 * Exits with 0 only when every check and the unit tests pass.
 */
import { installPackages, quickChecks, unitTests } from "./tools.mjs";

installPackages();
const results = await Promise.all([...quickChecks(), unitTests()]);
process.exit(results.every(Boolean) ? 0 : 1);
