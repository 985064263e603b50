import type { TablePage } from "../../core/navigation/app_router.ts";
import { MainShell } from "../shell/main_shell.tsx";
import { page } from "./page_on_demand.tsx";

/** The pages that the app opens with. All others stand in the route table, which comes after the first screen. */
export const firstPages: ReadonlyMap<string, TablePage> = new Map([
  ["/main", { render: () => <MainShell />, transitionMs: 0 }],
  [
    "/agree",
    page(() => import("../launch/agreement_page.tsx").then((file) => file.AgreementPage), {
      transitionMs: 0,
    }),
  ],
]);
