import { createRoot } from "react-dom/client";
import { AppRoot } from "./app/root/app_root.tsx";
import { Settings } from "./core/config/settings.ts";
import { AppLogger } from "./core/log/app_logger.ts";
import { installConsoleCapture } from "./core/log/console_capture.ts";
import { followScreenOrientation } from "./platform/orientation.ts";

installConsoleCapture();
if (Settings.logsBeforeConsent) AppLogger.startAfterConsent();

followScreenOrientation();
createRoot(document.getElementById("root")!, { onCaughtError: reportError }).render(<AppRoot />);
