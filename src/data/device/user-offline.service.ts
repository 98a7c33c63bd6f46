import { Injectable, inject } from '@angular/core';
import { OfflineErrorType, OfflineModeError } from '@/core/errors/offline-mode.error';
import { Json } from '@/core/util/key-mapping';
import { User } from '@/models/user';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { DatabaseService } from './database/database.service';
import { JsonRow, SqlReader, parseRow } from './database/rows';
import { Statement, sql } from './database/sql';
import { OfflineAction, UserPatchedOfflineAction, UserUpdatedOfflineAction } from './offline-action';
import { OfflineActionsRepository } from './offline-actions.repository';

/** The record of the logged-in user, for a start without a connection. Only this service writes it. */
@Injectable({ providedIn: 'root' })
export class UserOfflineService {
  private readonly databaseService = inject(DatabaseService);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);

  async getUser(): Promise<User> {
    const user = await this.readUser(this.databaseService);
    if (!user) throw new OfflineModeError(OfflineErrorType.INTERNET_CONNECTION_REQUIRED);
    return user;
  }

  /** The next synchronisation sends it. */
  async updateUser(builder: UserUpdateBuilder): Promise<void> {
    const { user } = builder;
    await this.databaseService.sqlBatch([
      ...(user ? [saveStatement(user)] : []),
      ...toActions(builder).map((action) => this.offlineActionsRepository.insertGlobal(action)),
    ]);
  }

  /** Gives the user as the device has it while changes wait that the server does not know. Nobody else is left behind. */
  mirror(user: User): Promise<User> {
    return this.databaseService.transaction(async (transaction) => {
      transaction.write(sql`DELETE FROM user WHERE user_id <> ${user.id}`);
      const stored = (await this.hasChanges(transaction)) && (await this.readUser(transaction));
      if (stored) return stored;
      transaction.write(saveStatement(user));
      return user;
    });
  }

  /** Whether a change has to be made here, even with a connection: the server has to hear of changes in their order. */
  isAheadOfServer(): Promise<boolean> {
    return this.hasChanges(this.databaseService);
  }

  private async readUser(reader: SqlReader): Promise<User | undefined> {
    const [row] = await reader.executeSql<JsonRow>(sql`SELECT json FROM user`);
    return row && User.fromJson(parseRow(row));
  }

  private async hasChanges(reader: SqlReader): Promise<boolean> {
    // Not learning time
    return (await reader.executeSql(sql`SELECT 1 FROM global_offline_action WHERE type <> 50 LIMIT 1`)).length > 0;
  }
}

function saveStatement(user: User): Statement {
  return sql`INSERT INTO user VALUES (${user.id}, ${User.toJson(user)})
    ON CONFLICT (user_id) DO UPDATE SET json = excluded.json WHERE json <> excluded.json`;
}

/** The synchronisation has keys for the first name and the language only. */
function toActions(builder: UserUpdateBuilder): OfflineAction[] {
  const { user } = builder;
  const { language, user: appUser, ...rest } = builder.getBackendBody();
  const isUpdated = user && (language || (appUser as Json | undefined)?.['first_name']);
  const more = user ? rest : builder.getBackendBody();
  return [
    ...(isUpdated ? [new UserUpdatedOfflineAction(user.appUser.firstName, user.language)] : []),
    ...(Object.keys(more).length ? [new UserPatchedOfflineAction(more)] : []),
  ];
}
