import { type CSSProperties, type KeyboardEvent, type SyntheticEvent, useLayoutEffect, useRef } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { type Disposable, DisposableStore } from "../../kit/disposable.ts";
import { copyAndSaySo } from "../copy_and_say_so.ts";
import { assetUrl } from "../images/asset_url.ts";
import { showCachedImagePreview } from "../images/cached_image_preview.tsx";
import { lostPicturesBeside } from "../images/lost_pictures.ts";
import styles from "./html_content_view.module.css";
import { sanitizeHtml } from "./sanitize_html.ts";

interface HtmlContentViewProps {
  html: string;
  className?: string;
}

/** Shows a text that experts and editors wrote in HTML. Its links go through the app, its pictures open the preview. */
export function HtmlContentView({ html, className = "" }: HtmlContentViewProps) {
  const box = useRef<HTMLDivElement>(null);
  /** Pictures that didn't come. */
  const missing = useRef(new DisposableStore());
  useLayoutEffect(() => {
    const content = sanitizeHtml(html);
    for (const element of content.querySelectorAll<HTMLElement>(tappable)) offerToKeyboard(element);
    for (const picture of content.querySelectorAll("img")) {
      if (picture.getAttribute("src")?.trim()) keepRoom(picture);
      else picture.remove(); // of its address nothing may be left
    }
    box.current!.replaceChildren(content);
    const ofThisText = new DisposableStore();
    missing.current = ofThisText;
    return () => ofThisText.dispose();
  }, [html]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the taps are those of the links and pictures inside
    <div
      ref={box}
      className={`${styles.html} ${className}`}
      style={arriving}
      onClick={handleTap}
      onKeyDown={tapByKey}
      onLoadCapture={({ target }) => showArrival(target as HTMLImageElement)}
      onErrorCapture={({ target }) => missing.current.add(replaceMissingPicture(target as HTMLImageElement))}
    />
  );
}

const arriving = {
  "--arriving": `url("${assetUrl("assets/images/common/loading_a.gif")}")`,
} as CSSProperties;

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
  else if (url) AppRouter.pushJson(url.replaceAll("'", '"'));
  else if (tapped instanceof HTMLImageElement) void showCachedImagePreview(tapped.src);
  else AppRouter.pushJson(tapped.getAttribute("href") ?? "");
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

/** The page may be narrower than the picture, and the picture of another shape than the text says. */
function keepRoom(picture: HTMLImageElement) {
  const [width, height] = ["width", "height"].map((side) => Number(picture.getAttribute(side)));
  if (width && height) picture.style.aspectRatio = `${width} / ${height}`;
  picture.classList.add(styles.arriving!);
}

function showArrival(picture: HTMLImageElement) {
  picture.classList.remove(styles.arriving!);
  const address = picture.getAttribute("src")!;
  lostPicturesBeside(address).welcome(address);
}

const lengthOf = (picture: HTMLImageElement, side: "width" | "height") =>
  (picture.getAttribute(side) ?? "").replace(/\d$/, "$&px");

const hasWords = (node: Node | null): boolean =>
  Boolean(node?.textContent?.trim()) &&
  (node instanceof Text || (node instanceof Element && getComputedStyle(node).display === "inline"));

const standsInSentence = ({ previousSibling, nextSibling }: HTMLImageElement) =>
  hasWords(previousSibling) || hasWords(nextSibling);

/** Until it comes after all. */
function replaceMissingPicture(picture: HTMLImageElement): Disposable {
  const address = picture.getAttribute("src")!;
  const lost = lostPicturesBeside(address);
  const note = document.createElement("button");
  note.type = "button";
  note.className = styles.missing!;
  note.style.cssText = picture.style.cssText;
  note.style.width ||= lengthOf(picture, "width");
  if (!picture.hasAttribute("width")) note.style.height = lengthOf(picture, "height");
  if (standsInSentence(picture)) note.classList.add(styles.icon!);
  note.textContent = "图片加载失败，点击重试";
  note.onclick = (event) => {
    event.preventDefault(); // it may stand in a link
    event.stopPropagation();
    lost.release(address);
  };
  picture.replaceWith(note);
  lost.add(address);
  const tryAgain = () => {
    waiting.dispose();
    note.replaceWith(picture);
    picture.removeAttribute("src"); // Safari remembers that this one failed
    picture.src = address;
  };
  const waiting = lost.wait(address, tryAgain);
  return waiting;
}
