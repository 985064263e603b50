/** For the page and for its workers: Safari hands no file from one to the other, only its path. */
export async function openPrivateFile(path: string, options?: { create: boolean }) {
  const { folder, name } = partsOf(path);
  return (await openPrivateFolder(folder, options)).getFileHandle(name, options);
}

export async function openPrivateFolder(names: string[], options?: { create: boolean }) {
  let folder = await navigator.storage.getDirectory();
  for (const name of names) folder = await folder.getDirectoryHandle(name, options);
  return folder;
}

export function partsOf(path: string) {
  const folder = path.split("/");
  const name = folder.pop() ?? "";
  return { folder, name };
}
