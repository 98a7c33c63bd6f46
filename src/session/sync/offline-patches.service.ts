import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { Observable, catchError, firstValueFrom, of, switchMap, throwError } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { Json } from '@/core/util/key-mapping';
import { Flashcard } from '@/models/flashcard';
import { CrossTableQueryService } from '@/data/device/cross-table-query.service';
import { DatabaseService } from '@/data/device/database/database.service';
import { FlashcardsRepository } from '@/data/device/flashcards.repository';
import { PATCH_TYPES } from '@/data/device/offline-action';
import { OfflineActionsRepository, WaitingAction } from '@/data/device/offline-actions.repository';
import { FlashcardsOnlineService } from '@/data/api/flashcards/flashcards-online.service';
import { LoginWatch } from './login-watch';

/** Sends as ordinary requests what the synchronisation has no keys for, once the server knows what it is about. */
@Injectable({ providedIn: 'root' })
export class OfflinePatchesService {
  private readonly databaseService = inject(DatabaseService);
  private readonly offlineActionsRepository = inject(OfflineActionsRepository);
  private readonly crossTableQueryService = inject(CrossTableQueryService);
  private readonly flashcardsRepository = inject(FlashcardsRepository);
  private readonly flashcardsOnlineService = inject(FlashcardsOnlineService);
  private readonly baseService = inject(BaseService);
  private readonly authStore = inject(AuthStore);
  private readonly loggerService = inject(LoggerService);

  // What does not arrive is sent again next time.

  /** And for its subtopics. */
  async sendForStudyset(id: number, login: LoginWatch): Promise<void> {
    const subtopicIds = await this.crossTableQueryService.getAllSubtopicIdsWithOfflineChanges(id);
    await this.send(await this.offlineActionsRepository.getForStudysets([id, ...subtopicIds]), login);
  }
  async sendGlobal(login: LoginWatch): Promise<void> {
    await this.send(await this.offlineActionsRepository.getGlobal(), login);
  }

  /** In the order in which the changes were made. One of a card says all that the ones before it said. */
  private async send(waiting: readonly WaitingAction[], login: LoginWatch): Promise<void> {
    const patches = waiting.filter(({ type, flashcardId, studysetId }) => {
      return PATCH_TYPES.includes(type) && (flashcardId ?? 1) > 0 && (studysetId ?? 1) > 0;
    });
    for (const patch of patches) {
      const ofSameCard = patches.filter(({ flashcardId }) => flashcardId && flashcardId === patch.flashcardId);
      if (ofSameCard.length && ofSameCard.at(-1) !== patch) continue;
      try {
        login.throwIfOver();
        const answer = await firstValueFrom(this.patch(patch).pipe(catchError(ignoreGone)));
        await this.databaseService.transaction(async (transaction) => {
          login.throwIfOver();
          transaction.write(...this.offlineActionsRepository.deleteItems([patch, ...ofSameCard]));
          if (!answer || !patch.flashcardId) return;
          // What has been changed since then is newer
          if (!(await this.offlineActionsRepository.hasForFlashcard(patch.flashcardId, transaction)))
            transaction.write(...this.flashcardsRepository.updateItems([Flashcard.fromJson(answer)]));
        });
      } catch (error) {
        if (login.isOver) return;
        this.loggerService.warn('A change could not be sent:', error);
      }
    }
  }

  /** Gives what the server has now; nothing when that is gone. */
  private patch({ json, studysetId, flashcardId }: WaitingAction): Observable<Json | undefined> {
    const body = json['body'] as Json;
    if (!studysetId) return this.baseService.patch<Json>(`users/${this.authStore.userId}/`, body, { version: '2.0' });
    const path = `studysets/${studysetId}/`;
    if (!flashcardId) return this.baseService.patch<Json>(path, body);
    // An edit names all that can be edited
    return this.flashcardsOnlineService.getFlashcardsByIds(studysetId, [flashcardId]).pipe(
      switchMap(([flashcard]) => {
        if (!flashcard) return of(undefined);
        const { question_html, answer_html, shared, tags } = Flashcard.toJson(flashcard);
        const edit = { question_html, answer_html, shared, tags, ...body };
        return this.baseService.patch<Json>(`${path}flashcards/${flashcardId}/`, edit);
      }),
    );
  }
}

/** Somebody else has deleted what the change was about. */
function ignoreGone(error: unknown) {
  return error instanceof HttpErrorResponse && error.status === 404 ? of(undefined) : throwError(() => error);
}
