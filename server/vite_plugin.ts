import { join } from "node:path";
import type { Plugin, PreviewServer, ViteDevServer } from "vite";
import { createBackend } from "./demo.ts";
import { DemoServer } from "./protocol/demo_server.ts";
import { loadPrivateKey, PayloadCipher } from "./protocol/payload_cipher.ts";
import { UsersFile } from "./protocol/users_file.ts";

/** Runs the demo backend inside Vite's own server, so that app and backend have one address. */
export function demoBackend(): Plugin {
  const attach = (
    { config, middlewares, httpServer }: ViteDevServer | PreviewServer,
    usersFile?: UsersFile,
  ) => {
    const cipher = new PayloadCipher(loadPrivateKey(join(config.root, ".demo/private.pem")));
    const demo = new DemoServer(cipher, createBackend, usersFile);
    // A build for the live backend brings these two files along.
    middlewares.use("/assets/certificate/public.pem", (_, response) => response.end(cipher.publicPem));
    middlewares.use("/assets/certificate/private.pem", (_, response) => response.end(cipher.privatePem));
    middlewares.use((request, response, next) => demo.handle(request, response, next));
    httpServer?.on("upgrade", (request, socket, head) => demo.upgrade(request, socket, head));
  };
  return {
    name: "demo-backend",
    apply: (_, { mode }) => mode !== "test",
    configureServer: (server) => attach(server, new UsersFile(join(server.config.root, ".demo/users"))),
    configurePreviewServer: (server) => attach(server),
  };
}
