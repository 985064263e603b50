/** The keyboard goes when no field has the focus. */
export function hideKeyboard(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
}

/**
 * The cursor stays in a field that the user has left, even in one that is gone with its page. Chromium then looks for it
 * with every frame, which costs a phone more than a list that scrolls.
 */
export function forgetCursorOfLeftFields(): void {
  addEventListener("focusout", ({ relatedTarget }) => {
    // While another app is in front, the field keeps the focus.
    if (!relatedTarget && document.activeElement === document.body) getSelection()?.removeAllRanges();
  });
}
