import { Injectable, inject } from '@angular/core';
import {
  BehaviorSubject,
  Observable,
  catchError,
  combineLatest,
  defer,
  distinctUntilChanged,
  firstValueFrom,
  map,
  startWith,
  switchMap,
} from 'rxjs';
import { OfflineService } from '@/core/app-state/offline.service';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { TranslationService } from '@/core/i18n/translation.service';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import {
  FilterDialogDynamicUpdate,
  QuizFilterModalBaseService,
} from '@/features/flashcards/public/flashcard-filter-modal.service';
import {
  FlashcardFilterSettings,
  FlashcardLocation,
  areFilterSettingsEqual,
  getDefaultFilterSettings,
} from '@/models/flashcard-filter-settings';
import { QuizQuantityLimits } from '@/models/quiz-quantity-limits';
import { Studyset } from '@/models/studyset';
import { TagContentType } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { DialogSimpleService } from '@/ui/kit/dialog/dialog-simple.service';

const { DEFAULT_QUIZ_QUANTITY, MAX_QUIZ_QUANTITY, MIN_QUIZ_QUANTITY } = QuizQuantityLimits;

/** Starts a quiz about the flashcards of a studyset: the user chooses what it asks, and then takes it. */
@Injectable({ providedIn: 'root' })
export class FlashcardQuizService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly dialogSimpleService = inject(DialogSimpleService);
  private readonly flashcardsProxyService = inject(FlashcardsProxyService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly offlineService = inject(OfflineService);
  private readonly quizFilterModalService = inject(QuizFilterModalBaseService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly userStoreFacade = inject(UserStoreFacade);

  startQuizForStudysetId(studysetId: number, trackingSource: string): void {
    this.studysetsService
      .fetchStudysetIfNecessary(studysetId)
      .pipe(switchMap(() => this.setUp(studysetId, trackingSource)))
      // Its failure has led to the library already
      .subscribe({ error: (error: unknown) => this.loggerService.warn('No quiz could be started:', error) });
  }

  private async setUp(studysetId: number, trackingSource: string): Promise<void> {
    const { studyset, isPupil, tags } = await firstValueFrom(
      combineLatest({
        studyset: this.studysetsStoreFacade.studysetById(studysetId),
        isPupil: this.userStoreFacade.isPupil$,
        tags: this.tagsStoreFacade.tags(studysetId, TagContentType.FLASHCARDS),
      }),
    );
    const location = FlashcardLocation.QUIZ;
    const quantity = Math.min(DEFAULT_QUIZ_QUANTITY, studyset.flashcardCount);
    const initialFilterSettings = getDefaultFilterSettings(location, quantity);
    const settings$ = new BehaviorSubject(initialFilterSettings);
    this.analyticsService.trackEvent({ action: 'quiz_start_settings_open', properties: { source: trackingSource } });
    const chosen = await this.quizFilterModalService.showModal(
      {
        studyset,
        location,
        initialFilterSettings,
        showUniversityCreators: !isPupil,
        studysetTags: tags.studysetTags,
        untaggedItemsCount: tags.untaggedItemsCount,
        quantityBounds: {
          minQuantity: MIN_QUIZ_QUANTITY,
          maxQuantity: Math.min(MAX_QUIZ_QUANTITY, studyset.flashcardCount),
        },
      },
      {
        dynamicUpdate$: settings$.pipe(
          // How many questions there will be says nothing about how many cards there are
          distinctUntilChanged((a, b) => areFilterSettingsEqual({ ...a, quantity }, { ...b, quantity })),
          // Of several changes the last one counts
          switchMap((settings) => this.countFlashcards(studyset, settings)),
        ),
        setFilterSettings: (settings) => settings$.next(settings),
        destroy: () => settings$.complete(),
      },
    );
    if (chosen) await this.navigationService.navigateToFlashcardQuiz(studysetId, trackingSource);
  }

  /** Says how many cards the settings select, and until then that this is being found out. */
  private countFlashcards(
    studyset: Studyset,
    settings: FlashcardFilterSettings,
  ): Observable<FilterDialogDynamicUpdate> {
    return this.flashcardsProxyService
      .getInitialFlashcards(studyset.id, settings, { quantity: MIN_QUIZ_QUANTITY })
      .pipe(
        map(({ totalCount }) => ({
          isLoading: false,
          isButtonDisabled: totalCount < MIN_QUIZ_QUANTITY,
          explainerTranslationKey: getExplainer(totalCount),
          quantity: Math.min(settings.quantity ?? DEFAULT_QUIZ_QUANTITY, totalCount),
          maxQuantity: Math.min(MAX_QUIZ_QUANTITY, totalCount),
        })),
        catchError((error: unknown) => {
          this.loggerService.warn('The cards of a quiz could not be fetched:', error);
          return defer(() => this.tellFailure()).pipe(map(() => ({ isLoading: false, isButtonDisabled: true })));
        }),
        startWith({ isLoading: true, isButtonDisabled: true }),
      );
  }

  private async tellFailure(): Promise<void> {
    const isOffline = await firstValueFrom(this.offlineService.isOffline());
    if (!isOffline) this.analyticsService.trackEvent({ action: 'quiz_fetch_flashcards_error' });
    this.dialogSimpleService.open({
      mainText: this.translationService.get(
        isOffline ? OfflineErrorType.INTERNET_CONNECTION_REQUIRED : 'ERROR.ERROR_FLASHCARDS_GET',
      ),
      buttonText: this.translationService.get('GLOBAL.OK'),
    });
  }
}

function getExplainer(flashcardCount: number): string | undefined {
  if (flashcardCount >= MIN_QUIZ_QUANTITY) return undefined;
  return flashcardCount ? 'FLASHCARD_QUIZ.NOT_ENOUGH_FLASHCARDS_IN_FILTER' : 'FLASHCARD_QUIZ.NO_FLASHCARDS';
}
