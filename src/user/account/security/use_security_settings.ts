import { useEffect } from "react";
import { useController } from "../../../kit/use_controller.tsx";
import { SecuritySettingsController } from "./security_controller.ts";

type SecurityView = "setting_page" | "security_page" | "realname_page";

/** The pages share one controller; each loads anew when it opens. */
export function useSecuritySettings(id: SecurityView): SecuritySettingsController {
  const controller = useController(SecuritySettingsController, () => new SecuritySettingsController(), {
    id,
    isShared: true,
  });
  useEffect(() => void controller.refresh(), [controller]);
  return controller;
}
