/** Hands a file to the phone's share sheet. Where there is none for files, it lands among the downloads. */
export async function shareFile(file: File, text: string): Promise<void> {
  const content = { files: [file], text };
  if (navigator.canShare?.(content)) {
    await navigator.share(content).catch((error: DOMException) => {
      if (error.name !== "AbortError") throw error; // the user turned back
    });
    return;
  }
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), keptMs);
}

/** A browser reads the file after the click, in its own time. */
const keptMs = 60_000;
