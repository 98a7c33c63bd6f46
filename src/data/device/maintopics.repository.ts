/*
 * Reads and replaces the list of maintopics, each of which is stored as JSON beside its id.
 */
import { Injectable, inject } from '@angular/core';
import { Maintopic } from '@/models/maintopic';
import { DatabaseService } from './database/database.service';
import { JsonRow, parseRow } from './database/rows';
import { sql } from './database/sql';

/** The subjects that the user can choose from. */
@Injectable({ providedIn: 'root' })
export class MaintopicsRepository {
  private readonly databaseService = inject(DatabaseService);

  async getMaintopics(): Promise<Maintopic[]> {
    const rows = await this.databaseService.executeSql<JsonRow>(sql`SELECT json FROM maintopic`);
    return rows.map((row) => Maintopic.fromJson(parseRow(row)));
  }

  /** Makes the list on the device equal to this one. */
  async synchronize(maintopics: readonly Maintopic[]): Promise<void> {
    // Rows missing from the new list go first, then the rest are inserted or updated. An empty
    // list clears the table. WHERE true keeps SQLite from reading ON CONFLICT as part of a join,
    // and the last condition spares unchanged rows a write.
    await this.databaseService.sqlBatch([
      sql`DELETE FROM maintopic WHERE id NOT IN (SELECT value FROM json_each(${maintopics.map(({ id }) => id)}))`,
      sql`INSERT INTO maintopic SELECT value ->> 'id', value FROM json_each(${maintopics.map(Maintopic.toJson)})
        WHERE true ON CONFLICT (id) DO UPDATE SET json = excluded.json WHERE json <> excluded.json`,
    ]);
  }
}
