import { createRoot } from "react-dom/client";
import { AppRoot } from "./app/root/app_root.tsx";
import { followScreenOrientation } from "./platform/orientation.ts";

followScreenOrientation();
createRoot(document.getElementById("root")!).render(<AppRoot />);
