/** A browser reads the file after the click, in its own time. */
const keptMs = 60_000;

/** Puts a file among the phone's downloads. */
export function download(file: Blob, name: string): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), keptMs);
}
