/** Such a list rests at its lower end; from there its `scrollTop` counts below 0. */
export const growsUpward = (list: Element): boolean =>
  getComputedStyle(list).flexDirection === "column-reverse";

/** Whether a finger that moves down brings something that lies above. */
export function canScrollUp(element: Element): boolean {
  const { scrollTop, scrollHeight, clientHeight } = element;
  const hidden = scrollHeight - clientHeight;
  return scrollTop > 0 || (hidden > 1 && scrollTop > 1 - hidden && growsUpward(element));
}
