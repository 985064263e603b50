import { sendForFirstPage } from "./app/first_page.ts";

sendForFirstPage();
void import("./app/start_up.tsx").then(({ startUp }) => startUp());
