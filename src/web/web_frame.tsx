/*
 * Gives the controller a place on the screen for its web view.
 */
import { useEffect, useRef } from "react";
import { WebView } from "../platform/web_view.ts";
import { useLightStatusBar } from "../ui/use_light_status_bar.ts";
import styles from "./web_page.module.css";
import type { WebPayController } from "./web_pay_controller.ts";

interface WebFrameProps {
  page: WebPayController;
  hasLightIcons: boolean;
}

/** The page itself, as large as there is room. */
export function WebFrame({ page, hasLightIcons }: WebFrameProps) {
  const room = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Effects run after mounting, so the ref is set by now. attachWebView also starts the first
    // load, so nothing else has to open the address.
    page.attachWebView(new WebView(room.current!, page));
  }, [page]);
  useLightStatusBar(room, hasLightIcons);
  return <div ref={room} className={styles.frame} />;
}
