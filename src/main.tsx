import { createRoot } from "react-dom/client";
import { AppRoot } from "./app/root/app_root.tsx";

createRoot(document.getElementById("root")!).render(<AppRoot />);
