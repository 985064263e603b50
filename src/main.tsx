import { startUp } from "./app/start_up.tsx";

void startUp();
