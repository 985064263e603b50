interface ByteRange {
  first: number;
  last: number;
}

/** The part of a file that a browser asks for: null for all of it, "beyond" for what the file hasn't got. */
export function readByteRange(header: string | undefined, size: number): ByteRange | null | "beyond" {
  const [, from = "", to = ""] = /^bytes=(\d*)-(\d*)$/.exec(header ?? "") ?? [];
  if (from === "" && to === "") return null;
  const first = from === "" ? Math.max(size - Number(to), 0) : Number(from);
  const last = from === "" || to === "" ? size - 1 : Math.min(Number(to), size - 1);
  return first <= last ? { first, last } : "beyond";
}
