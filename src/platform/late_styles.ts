/**
 * In Safari a style sheet that has come waits for all others that are on their way, unless their list changes: on a slow line
 * a page would be bare text for as long.
 */
export function showStylesAsTheyCome(): void {
  const changeList = () => document.head.appendChild(document.createElement("style")).remove();
  changeList();
  const onLoad = ({ target }: Event) =>
    target instanceof HTMLLinkElement && target.rel === "stylesheet" && changeList();
  document.addEventListener("load", onLoad, { capture: true }); // before whoever draws with it
}
