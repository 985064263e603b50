/** Shows an address outside the app. To be called from a tap. */
export function openInBrowser(address: string): void {
  window.open(address, "_blank", "noopener");
}
