import { type KeyboardEvent, type SyntheticEvent, useLayoutEffect, useRef } from "react";
import { copyAndSaySo } from "../copy_and_say_so.ts";
import { openForeignJump } from "../dialogs/leaving_the_app.ts";
import { showCachedImagePreview } from "../images/cached_image_preview.tsx";
import styles from "./html_content_view.module.css";
import { sanitizeHtml } from "./sanitize_html.ts";

interface HtmlContentViewProps {
  html: string;
  className?: string;
}

/** Shows a text that experts and editors wrote in HTML. Its links go through the app, its pictures open the preview. */
export function HtmlContentView({ html, className = "" }: HtmlContentViewProps) {
  const box = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const content = sanitizeHtml(html);
    for (const element of content.querySelectorAll<HTMLElement>(tappable)) offerToKeyboard(element);
    box.current!.replaceChildren(content);
  }, [html]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the taps are those of the links and pictures inside
    <div
      ref={box}
      className={`${styles.html} ${className}`}
      onClick={handleTap}
      onKeyDown={tapByKey}
      onErrorCapture={replaceMissingPicture}
    />
  );
}

const jumps = "[data-copy], [data-url], a[href]";
const tappable = `${jumps}, img`;

function handleTap(event: SyntheticEvent) {
  const target = event.target as Element;
  const tapped = target.closest<HTMLElement>(jumps) ?? target.closest("img");
  if (!tapped) return;
  event.preventDefault();
  event.stopPropagation();
  const { copy, url } = tapped.dataset;
  if (copy !== undefined) void copyAndSaySo(copy);
  else if (url) void openForeignJump(url.replaceAll("'", '"'));
  else if (tapped instanceof HTMLImageElement) void showCachedImagePreview(tapped.src);
  else void openForeignJump(tapped.getAttribute("href") ?? "");
}

function tapByKey(event: KeyboardEvent) {
  if (event.key === "Enter" && event.target !== event.currentTarget) (event.target as HTMLElement).click();
}

/** A link is one already. */
function offerToKeyboard(element: HTMLElement) {
  if (element.matches("a[href]")) return;
  element.tabIndex = 0;
  element.role = "button";
  if (element instanceof HTMLImageElement) element.alt ||= "查看图片";
}

function replaceMissingPicture({ target }: SyntheticEvent) {
  const picture = target as HTMLImageElement;
  const note = document.createElement("button");
  note.type = "button";
  note.className = styles.missing!;
  note.textContent = "图片加载失败，点击重试";
  note.onclick = (event) => {
    event.preventDefault(); // it may stand in a link
    event.stopPropagation();
    note.replaceWith(picture);
    picture.src = picture.getAttribute("src")!; // loads it anew
  };
  picture.replaceWith(note);
}
