import { installPackages } from "./tools.mjs";

installPackages();
const { createServer } = await import("vite");
const server = await createServer({ clearScreen: false });
await server.listen();
server.printUrls();

// Whoever ends `npm start` by its process id ends npm and its shell, which tell nobody.
const shell = process.ppid;
setInterval(() => {
  if (process.ppid !== shell) process.exit();
}, 1_000);
