/** Not without network: the browser would put its own page in the place of the app. */
export async function loadAppAnew(): Promise<void> {
  const reply = await fetch(location.pathname, { cache: "no-store" }).catch(() => null);
  if (reply?.ok) location.reload();
}
