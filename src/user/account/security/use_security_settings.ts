import { useController } from "../../../kit/use_controller.tsx";
import { SecuritySettingsController } from "./security_controller.ts";

type SecurityView = "setting_page" | "security_page" | "realname_page";

export const useSecuritySettings = (id: SecurityView) =>
  useController(SecuritySettingsController, { id, factory: () => new SecuritySettingsController() });
