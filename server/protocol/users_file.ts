import { mkdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { deserialize, serialize } from "node:v8";
import type { UserRecords } from "../users.ts";

/** Keeps users and their logins from one start to the next. */
export class UsersFile {
  private written = Buffer.alloc(0);

  constructor(private readonly path: string) {}

  /** Nothing when there is no file yet, or none that this version can read. */
  read(): UserRecords | undefined {
    try {
      return deserialize(readFileSync(this.path));
    } catch {
      return undefined;
    }
  }

  write(records: UserRecords): void {
    const bytes = serialize(records);
    if (bytes.equals(this.written)) return;
    this.written = bytes;
    mkdirSync(dirname(this.path), { recursive: true });
    writeFileSync(`${this.path}.new`, bytes, { mode: 0o600 });
    renameSync(`${this.path}.new`, this.path);
  }
}
