import { installPackages } from "./tools.mjs";

const { PORT } = process.env;
if (PORT !== undefined && !(Number.isInteger(Number(PORT)) && Number(PORT) > 0 && Number(PORT) < 65536))
  giveUp(`"${PORT}" is no port`);

installPackages();
const { createServer } = await import("vite");
const server = await createServer({ clearScreen: false });
await server.listen().catch((error) => giveUp(error.message));
server.printUrls();

// Whoever ends `npm start` by its process id ends npm and its shell, which tell nobody.
const shell = process.ppid;
setInterval(() => {
  if (process.ppid !== shell) process.exit();
}, 1_000);

function giveUp(reason) {
  console.error(`${reason}. Name another one: PORT=5200 npm start`);
  process.exit(1);
}
