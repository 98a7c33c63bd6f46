import { Injectable } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  ReplaySubject,
  Subject,
  distinctUntilChanged,
  filter,
  map,
  pairwise,
  switchMap,
  take,
} from 'rxjs';
import { switchToVoidOnce } from '@/core/util/stream-operators';
import { OpenSurveyMessage } from './survey';
import { SyncEvent } from './sync-event';

export interface AppUpdate {
  readonly hasAppUpdated: boolean;
  /** Empty, like the other one, where there is no device database to remember it. */
  readonly fromVersion: string;
  readonly toVersion: string;
}

/** A subtopic stands together with its parent. */
interface AddedFlashcards {
  readonly studysetIds: readonly number[];
}

interface DeletedFlashcards {
  readonly studysetId: number;
  readonly flashcardIds: readonly number[];
}

// The bus lies below the models, and its listeners need no more of them
interface CreatedFlashcard {
  readonly id: number;
}
interface CreatedStudyset {
  readonly id: number;
  readonly examDate?: string;
}

/**
 * Tells distant parts of the app about events that do not belong in the store. A listener hears what is sent after it
 * has subscribed; from a `BehaviorSubject` or `ReplaySubject` also the last message before.
 */
@Injectable({ providedIn: 'root' })
export class MessageService {
  private readonly appHasUpdated$ = new ReplaySubject<AppUpdate>(1);
  private readonly updateSwipers$ = new Subject<void>();
  private readonly refIdOfInvitingUser$ = new BehaviorSubject('');
  private readonly addedFlashcards$ = new Subject<AddedFlashcards>();
  private readonly deletedFlashcards$ = new Subject<DeletedFlashcards>();
  private readonly flashcardsMoved$ = new Subject<{ studysetId: number }>();
  private readonly syncEvent$ = new Subject<SyncEvent>();
  private readonly offlineDataPurged$ = new Subject<void>();
  private readonly keyboardDidShow$ = new Subject<void>();
  private readonly createStudysetViewDidEnter$ = new BehaviorSubject(false);
  private readonly studysetDetailVisited$ = new BehaviorSubject(false);
  private readonly openSurveyModal$ = new Subject<OpenSurveyMessage>();
  private readonly studygroupToken$ = new BehaviorSubject<string | undefined>(undefined);
  private readonly learnFlashcardsPageOpen$ = new Subject<boolean>();
  private readonly flashcardCreated$ = new Subject<CreatedFlashcard>();
  private readonly studygroupSharedOrInvited$ = new Subject<void>();
  private readonly studysetCreated$ = new Subject<CreatedStudyset>();
  private readonly codeLogin$ = new Subject<boolean>();
  private readonly searchForText$ = new Subject<string>();
  private readonly examDateAdded$ = new Subject<string>();
  private readonly documentOpen$ = new ReplaySubject<boolean>(1);

  /** Sent at every start, also when nothing has changed. */
  sendOnAppHasUpdated(update: AppUpdate): void {
    this.appHasUpdated$.next(update);
  }
  onAppHasUpdated(): Observable<AppUpdate> {
    return this.appHasUpdated$.asObservable();
  }

  /** Arrives after 500 ms, when the page that the user goes back to has its size again. */
  sendOnUpdateSwipers(): void {
    setTimeout(() => this.updateSwipers$.next(), 500);
  }
  onUpdateSwipers(): Observable<void> {
    return this.updateSwipers$.asObservable();
  }

  /** Empty when nobody invited the user. */
  sendOnRetrievedRefIdOfInvitingUser(refId: string): void {
    this.refIdOfInvitingUser$.next(refId);
  }
  onRetrievedRefIdOfInvitingUser(): Observable<string> {
    return this.refIdOfInvitingUser$.asObservable();
  }

  /** For cards that came from elsewhere, not from the editor. */
  sendOnAddedFlashcards(added: AddedFlashcards): void {
    this.addedFlashcards$.next(added);
  }
  onAddedFlashcards(): Observable<AddedFlashcards> {
    return this.addedFlashcards$.asObservable();
  }

  sendOnDeletedFlashcards(deleted: DeletedFlashcards): void {
    this.deletedFlashcards$.next(deleted);
  }
  onDeletedFlashcards(): Observable<DeletedFlashcards> {
    return this.deletedFlashcards$.asObservable();
  }

  /** Names the studyset that they have left. */
  sendOnFlashcardsMoved(source: { studysetId: number }): void {
    this.flashcardsMoved$.next(source);
  }
  onFlashcardsMoved(): Observable<{ studysetId: number }> {
    return this.flashcardsMoved$.asObservable();
  }

  sendSyncEvent(event: SyncEvent): void {
    this.syncEvent$.next(event);
  }
  onSyncEvent(): Observable<SyncEvent> {
    return this.syncEvent$.asObservable();
  }

  /** A new version of the app could not keep what the device had of the studysets. */
  sendOnOfflineDataPurged(): void {
    this.offlineDataPurged$.next();
  }
  onOfflineDataPurged(): Observable<void> {
    return this.offlineDataPurged$.asObservable();
  }

  sendOnKeyboardDidShow(): void {
    this.keyboardDidShow$.next();
  }
  onKeyboardDidShow(): Observable<void> {
    return this.keyboardDidShow$.asObservable();
  }

  sendOnCreateStudysetViewDidEnter(isEntered: boolean): void {
    this.createStudysetViewDidEnter$.next(isEntered);
  }
  onCreateStudysetViewDidEnter(): Observable<boolean> {
    return this.createStudysetViewDidEnter$.asObservable();
  }

  sendOnStudysetDetailVisited(isVisited: boolean): void {
    this.studysetDetailVisited$.next(isVisited);
  }
  onStudysetDetailVisited(): Observable<boolean> {
    return this.studysetDetailVisited$.pipe(distinctUntilChanged());
  }

  sendOnOpenSurveyModal(message: OpenSurveyMessage): void {
    this.openSurveyModal$.next(message);
  }
  onOpenSurveyModal(): Observable<OpenSurveyMessage> {
    return this.openSurveyModal$.asObservable();
  }

  /** Kept until somebody without an account, who followed an invitation, has signed up. */
  sendOnRetrievedStudygroupTokenViaDeeplink(token: string | undefined): void {
    this.studygroupToken$.next(token);
  }
  onRetrievedStudygroupTokenViaDeeplink(): Observable<string | undefined> {
    return this.studygroupToken$.asObservable();
  }

  sendLearnFlashcardsPageOpenChange(isOpen: boolean): void {
    this.learnFlashcardsPageOpen$.next(isOpen);
  }
  onLearnFlashcardsPageOpenChange(): Observable<boolean> {
    return this.learnFlashcardsPageOpen$.asObservable();
  }
  onLearnFlashcardsPageClosed(): Observable<void> {
    return this.learnFlashcardsPageOpen$.pipe(
      pairwise(),
      filter(([wasOpen, isOpen]) => wasOpen && !isOpen),
      switchToVoidOnce(),
    );
  }
  /** While cards are learnt their order must not change. */
  onAllowFlashcardOrderFallbackToChronological(): Observable<boolean> {
    return this.learnFlashcardsPageOpen$.pipe(map((isOpen) => !isOpen));
  }

  sendOnFlashcardCreated(flashcard: CreatedFlashcard): void {
    this.flashcardCreated$.next(flashcard);
  }
  onFlashcardCreated(): Observable<CreatedFlashcard> {
    return this.flashcardCreated$.asObservable();
  }

  sendOnStudygroupSharedOrInvited(): void {
    this.studygroupSharedOrInvited$.next();
  }
  onStudygroupSharedOrInvited(): Observable<void> {
    return this.studygroupSharedOrInvited$.asObservable();
  }

  sendStudysetCreated(studyset: CreatedStudyset): void {
    this.studysetCreated$.next(studyset);
  }
  onStudysetCreated(): Observable<CreatedStudyset> {
    return this.studysetCreated$.asObservable();
  }
  onStudysetWithExamDateCreated(): Observable<CreatedStudyset> {
    return this.studysetCreated$.pipe(filter(({ examDate }) => !!examDate));
  }

  /** Whether the web app was opened with the phone's code. */
  sendCodeLoginChange(isSuccess: boolean): void {
    this.codeLogin$.next(isSuccess);
  }
  onCodeLoginChange(): Observable<boolean> {
    return this.codeLogin$.asObservable();
  }
  onCodeLoginSuccess(): Observable<void> {
    return this.codeLogin$.pipe(filter(Boolean), switchToVoidOnce());
  }

  sendSearchForText(text: string): void {
    this.searchForText$.next(text);
  }
  onSearchForText(): Observable<string> {
    return this.searchForText$.asObservable();
  }

  sendExamDateAddedToStudySet(examDate: string): void {
    this.examDateAdded$.next(examDate);
  }
  onExamDateAddedToStudySet(): Observable<string> {
    return this.examDateAdded$.asObservable();
  }

  sendDocumentOpenChange(isOpen: boolean): void {
    this.documentOpen$.next(isOpen);
  }
  onDocumentOpenChange(): Observable<boolean> {
    return this.documentOpen$.asObservable();
  }
  onDocumentOpened(): Observable<void> {
    return this.documentOpen$.pipe(filter(Boolean), switchToVoidOnce());
  }
  onDocumentClosed(): Observable<void> {
    return this.documentOpen$.pipe(
      filter((isOpen) => !isOpen),
      switchToVoidOnce(),
    );
  }
  /** Only when the document was open for that many milliseconds. */
  onDocumentClosedAfter(minimum: number): Observable<void> {
    return this.onDocumentOpened().pipe(
      switchMap(() => {
        const openedAt = Date.now();
        return this.onDocumentClosed().pipe(
          take(1),
          filter(() => Date.now() - openedAt >= minimum),
        );
      }),
    );
  }
}
