import { Database } from "../../platform/database.ts";
import { Files } from "../../platform/files.ts";

interface FileRecord {
  /** Also the name of the file. */
  id: number;
  type: string;
  validUntil: number;
}

/** The stored files of one cache, each with a record of its address. */
export class KeptFiles {
  constructor(private readonly cache: string) {}

  /** Finds a file and counts this as its last use. */
  async find(address: string): Promise<{ file: Blob; isFresh: boolean } | null> {
    const [record] = await run<FileRecord>(
      `update images set last_use = ? where cache = ? and address = ?
       returning id, type, valid_until as validUntil`,
      [Date.now(), this.cache, address],
    );
    if (!record) return null;
    const file = await Files.read(this.fileOf(record.id));
    if (!file?.size) return null; // it was never written to its end
    return { file: file.slice(0, file.size, record.type), isFresh: record.validUntil > Date.now() };
  }

  async keep(address: string, file: Blob, validUntil: number): Promise<void> {
    const [record] = await run<FileRecord>(
      `insert into images (cache, address, type, valid_until, last_use) values (?, ?, ?, ?, ?)
       on conflict do update set type = excluded.type, valid_until = excluded.valid_until, last_use = excluded.last_use
       returning id`,
      [this.cache, address, file.type, validUntil, Date.now()],
    );
    await Files.write(this.fileOf(record!.id), file);
  }

  /** Removes all but the last used ones. */
  async removeOldest(maxFiles: number): Promise<void> {
    const removed = await run<FileRecord>(
      `delete from images where cache = ?1 and id not in
       (select id from images where cache = ?1 order by last_use desc, id desc limit ?2)
       returning id`,
      [this.cache, maxFiles],
    );
    await Promise.all(removed.map(({ id }) => Files.remove(this.fileOf(id))));
  }

  private readonly fileOf = (id: number) => `cache/images/${this.cache}/${id}`;
}

/** It is called after the pictures that it held at first. */
const table = `
  create table if not exists images (
    id integer primary key autoincrement, cache text, address text, type text, valid_until integer, last_use integer,
    unique (cache, address)
  );`;

const run = <Row>(sql: string, values: (string | number)[]) => Database.run<Row>(table + sql, values);
