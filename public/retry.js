/*
 * Opens the app for whom it hasn't started. What the browser has kept as its first files may be the answer of somebody else,
 * such as a café's login page, so they are fetched anew.
 */
const anew = { cache: "reload" };
try {
  const page = await (await fetch("/", anew)).text();
  const files = page.match(/\/assets\/[\w-]+\.(js|css)/g) ?? [];
  await Promise.all(files.map((file) => fetch(file, anew)));
} finally {
  location.replace(`/?${Date.now()}`); // of "/" the browser may have kept the last release, whose files are gone
}
