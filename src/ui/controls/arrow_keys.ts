const steps: Record<string, number> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 };

/** Among tabs and choices the arrow keys lead from one to the next, and Enter takes it. */
export function followArrows(event: KeyboardEvent): void {
  if (event.altKey || event.ctrlKey || event.metaKey || event.shiftKey) return; // the browser's own, such as its way back
  const step = steps[event.key];
  const item = (event.target as Element).closest<HTMLElement>("button[role]");
  const group = item?.closest("[role=tablist], [role=radiogroup], [role=listbox]");
  if (!step || !group) return;
  const isRow = group.matches("[role=tablist]:not([aria-orientation=vertical])");
  if (isRow && /Up|Down/.test(event.key)) return; // they scroll the page
  const items = [...group.querySelectorAll<HTMLElement>(`button[role=${item!.getAttribute("role")}]`)];
  items.at((items.indexOf(item!) + step) % items.length)?.focus();
  event.preventDefault();
}
