/*
 * Starts the app; head_start comes first because imported modules run in order, so its effects
 * precede the loading of start_up.
 */
import "./app/head_start.ts";
import { startUp } from "./app/start_up.tsx";

void startUp();
