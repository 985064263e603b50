import { createRoot } from "react-dom/client";
import { AppRoot } from "./app/root/app_root.tsx";
import { startNavigation } from "./app/root/start_navigation.ts";

startNavigation();
createRoot(document.getElementById("root")!).render(<AppRoot />);
