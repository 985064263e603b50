import { useEffect } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { SecuritySettingsController } from "./security_controller.ts";

/** The pages share one controller; each loads anew when it opens. */
export function useSecuritySettings(): SecuritySettingsController {
  const controller = useController(SecuritySettingsController, () => new SecuritySettingsController(), {
    isShared: true,
  });
  useEffect(() => void controller.refresh(), [controller]);
  return controller;
}
