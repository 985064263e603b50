import { download } from "./download.ts";

/** Hands a file to the phone's share sheet. Where there is none for files, it lands among the downloads. */
export async function shareFile(file: File, text: string): Promise<void> {
  const content = { files: [file], text };
  if (navigator.canShare?.(content)) {
    await navigator.share(content).catch((error: DOMException) => {
      if (error.name !== "AbortError") throw error; // the user turned back
    });
    return;
  }
  download(file, file.name);
}
