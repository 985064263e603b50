const patienceMs = 15_000;

/** Not without network, which gives false: the browser would put its own page in the place of the app. */
export async function loadAppAnew(): Promise<boolean> {
  const signal = AbortSignal.timeout(patienceMs);
  const reply = await fetch(location.pathname, { cache: "no-store", signal }).catch(() => null);
  if (!reply?.ok) return false;
  location.reload();
  return true;
}
