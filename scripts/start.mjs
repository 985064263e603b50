import { installPackages, run } from "./tools.mjs";

installPackages();
await run("app and demo backend", ["vite", "--clearScreen", "false"], { live: true });
