import type { ReactNode } from "react";
import { UserService } from "../account/user_service.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { showAppGeneralDialog } from "../ui/overlay/app_overlays.tsx";
import type { PayResultType } from "./pay_types.ts";

/** Opens a sheet on which a user pays. Who isn't signed in comes by the login page. */
export async function openSheetToPay(name: string, sheet: ReactNode): Promise<PayResultType> {
  if (!(await Session.ensureLoggedIn())) return "cancel";
  const result = await showAppGeneralDialog<PayResultType>(sheet, { name, background: "var(--surface)" });
  // Also who gave up halfway may have paid something.
  void Container.find(UserService).refresh();
  return result ?? "cancel";
}
