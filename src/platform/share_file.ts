import { download } from "./download.ts";

/** Opens the phone's share sheet, right after a tap. False when the user turns back, or has tapped twice. */
export async function openShareSheet(content: ShareData): Promise<boolean> {
  try {
    await navigator.share(content);
    return true;
  } catch (error) {
    if (/AbortError|InvalidStateError/.test((error as DOMException).name)) return false;
    throw error;
  }
}

/** Hands a file to the phone's share sheet. Where there is none for files, it lands among the downloads. */
export async function shareFile(file: File, text: string): Promise<void> {
  const content = { files: [file], text };
  if (navigator.canShare?.(content)) await openShareSheet(content);
  else download(file, file.name);
}
