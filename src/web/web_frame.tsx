import { useEffect, useRef, useState } from "react";
import { StatusBar } from "../platform/status_bar.ts";
import { WebView } from "../platform/web_view.ts";
import { useSeen } from "../ui/use_seen.ts";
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
    page.attachWebView(new WebView(room.current!, page));
  }, [page]);
  const [isSeen, setSeen] = useState(false);
  useSeen(room, setSeen);
  useEffect(() => {
    if (!isSeen || !hasLightIcons) return;
    StatusBar.setIcons("light");
    return () => StatusBar.setIcons("dark");
  }, [isSeen, hasLightIcons]);
  return <div ref={room} className={styles.frame} />;
}
