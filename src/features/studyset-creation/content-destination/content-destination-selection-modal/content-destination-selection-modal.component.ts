/*
 * Loads the studysets that suit the mode, lets the user pick one or create a new one, and closes
 * the surrounding ion-modal with the result. A pick goes to ContentDestinationService, which does
 * the work and calls back to close; a new studyset goes through the creation sheet instead. The
 * busy signal is shared by both ways, so one choice blocks the next until the work ends without
 * closing. For exam dates the component also tracks how the choice ended, including when it is
 * destroyed without one.
 */
import { Component, DestroyRef, ElementRef, OnDestroy, OnInit, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { finalize } from 'rxjs';
import { ContentDestinationSelectionMode, isGeneratedContentDestinationMode } from '@/core/analytics/tracking-source';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Explanation } from '@/features/quiz-ai/public/smart-explain-generation.service';
import { FlashcardSelectionInfo } from '@/models/flashcard-selection-info';
import { LightStudyset } from '@/models/light-studyset';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC } from '@/models/pseudo-maintopics';
import { Studyset } from '@/models/studyset';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ExamJourneyTrackingService } from '../../exam-journey-tracking.service';
import { ContentDestination } from '../../public/studyset-creation.types';
import { ContentDestinationClosing, ContentDestinationService } from '../content-destination.service';
import { CreateStudysetModalService } from '../create-studyset-modal.service';
import { FlashcardDestinationSelectionListItemComponent } from '../flashcard-destination-selection-list-item/flashcard-destination-selection-list-item.component';

/**
 * Modes without an entry get the heading for adding to an own set, through the `??` in `header`.
 */
const HeaderKeys: Readonly<Partial<Record<ContentDestinationSelectionMode, string>>> = {
  [ContentDestinationSelectionMode.ADD_EXAM_DATE]: 'STUDYPLAN.STUDY_SET.PICKER_LABEL',
  [ContentDestinationSelectionMode.MOVE]: 'FLASHCARDS_MOVE.MOVE_TO',
};
/** All rows of a large library at once would block the screen; the list grows when the user nears its end. */
const PORTION = 30;

/** The user's studysets to choose from, for something that comes from elsewhere. */
@Component({
  selector: 'app-content-destination-selection-modal',
  imports: [
    CreateButtonComponent,
    FilterDialogPresentationComponent,
    FlashcardDestinationSelectionListItemComponent,
    ListEndComponent,
    TranslatePipe,
  ],
  templateUrl: './content-destination-selection-modal.component.html',
  styleUrl: './content-destination-selection-modal.component.css',
})
export class FlashcardsDestinationSelectionModalComponent implements OnInit, OnDestroy {
  readonly mode = input<ContentDestinationSelectionMode>(ContentDestinationSelectionMode.ADD);
  readonly selectionInfos = input<readonly FlashcardSelectionInfo[]>([]);
  /**
   * Needed for moving: without it the move fails with an error. For a new studyset just its id is
   * passed on.
   */
  readonly sourceStudyset = input<Studyset>();
  readonly summary = input<Explanation>();
  readonly trackingSource = input<string>();

  private readonly contentDestinationService = inject(ContentDestinationService);
  private readonly createStudysetModalService = inject(CreateStudysetModalService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly examJourneyTrackingService = inject(ExamJourneyTrackingService);
  private readonly loggerService = inject(LoggerService);
  private readonly router = inject(Router);
  private readonly sentryService = inject(SentryService);
  private readonly translationService = inject(TranslationService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly header = computed(() =>
    this.translationService.get(HeaderKeys[this.mode()] ?? 'FLASHCARDS_ADD.ADD_TO_OWN_SET', {
      count: this.selectionInfos().length,
    }),
  );
  /**
   * Undefined until the answer has come, which is not the same as an empty list: an empty one
   * sends the user straight to creating a studyset.
   */
  protected readonly studysetInfos = signal<readonly LightStudyset[] | undefined>(undefined);
  /**
   * Set by the first choice and checked at the start of both ways to choose, so that a double tap
   * starts nothing twice.
   */
  protected readonly isBusy = signal(false);
  /**
   * Grows in steps of 30, so 30, 60, 90, and may exceed the number of studysets.
   */
  protected readonly shownCount = signal(PORTION);
  protected readonly isForExam = computed(() => this.mode() === ContentDestinationSelectionMode.ADD_EXAM_DATE);
  /**
   * Undefined until the store has emitted, hence the optional access in maintopicOf.
   */
  private readonly maintopicsDictionary = toSignal(inject(MaintopicsStoreFacade).maintopicEntities$);
  /**
   * Matters for exam dates alone: while it is false, destroying the component is tracked as
   * breaking off.
   */
  private isConfirmed = false;
  /**
   * Set as soon as closing begins and never reset, so that the component stays busy while the
   * modal goes away.
   */
  private isClosing = false;

  ngOnInit(): void {
    // Loading ends with the component, unlike the work started in destinationSelected: a list that
    // arrives late has no one to show it to, and an empty one would still open the creation sheet.
    this.contentDestinationService
      .getStudysets(this.mode())
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (studysetInfos) => {
          this.studysetInfos.set(studysetInfos);
          // With nothing to choose from, the user is taken to creating a studyset at once, as if
          // the button had been tapped.
          if (!studysetInfos.length) void this.onAddToNewSetClick();
        },
        error: (error: unknown) => this.onLoadingFailed(error),
      });
  }
  ngOnDestroy(): void {
    // Catches each way of leaving, including those that do not pass through `cancel`, because it
    // runs on destruction.
    if (this.isForExam() && !this.isConfirmed) this.trackExamJourney('break');
  }

  /** The phone's back button and a tap beside the modal do the same without an answer. */
  protected cancel(): void {
    void this.close({ wasCancelled: true });
  }
  protected showMore(): void {
    this.shownCount.update((count) => count + PORTION);
  }
  protected maintopicOf({ maintopicId }: LightStudyset): Maintopic {
    // Falls back to the pseudo maintopic in three cases: the studyset has no maintopic id, the
    // dictionary has not arrived yet, or it does not contain the id.
    return (maintopicId && this.maintopicsDictionary()?.[maintopicId]) || ALL_SUBJECTS_MAINTOPIC;
  }

  protected destinationSelected(destination: ContentDestination): void {
    if (this.isBusy()) return;
    this.isBusy.set(true);
    // Confirmed before the work starts, so that the destruction that follows is not tracked as a
    // break as well.
    if (this.isForExam()) {
      this.isConfirmed = true;
      this.trackExamJourney('select_existing_studyset');
    }
    // The inputs are read once here, so the work keeps these values whatever happens to the
    // component afterwards.
    const selection = {
      mode: this.mode(),
      selectionInfos: this.selectionInfos(),
      sourceStudyset: this.sourceStudyset(),
      summary: this.summary(),
    };
    // Deliberately without takeUntilDestroyed: closing the modal must not cut off a move or a
    // generation. When the work ends, `finalize` frees the list if nothing has closed the modal,
    // for example after a declined move, and otherwise leaves it busy.
    this.contentDestinationService
      .bringTo(destination, selection, (closing) => void this.close(closing))
      .pipe(finalize(() => this.isBusy.set(this.isClosing)))
      .subscribe();
  }

  protected async onAddToNewSetClick(): Promise<void> {
    if (this.isBusy()) return;
    this.isBusy.set(true);
    // Outside of exams this modal is dismissed first and the sheet opens after it, because the
    // sheet does the rest itself and no answer is needed here.
    if (!this.isForExam()) {
      await this.close();
      await this.createStudyset();
      return;
    }
    // For an exam the order is reversed: this modal stays until the sheet has answered, since the
    // new studyset has to travel back in its own closing data.
    this.trackExamJourney('create_new_studyset');
    const studyset = await this.createStudyset();
    // Leaving the sheet without a studyset gives undefined. Then the modal closes without data,
    // and its destruction is tracked as a break.
    this.isConfirmed = !!studyset;
    await this.close(studyset && { destination: { studysetId: studyset.id, name: studyset.name, isNew: true } });
  }

  private createStudyset(): Promise<Studyset | undefined> {
    // Without a summary the name starts out empty and the content is undefined.
    const { title = '', content } = this.summary() ?? {};
    return this.createStudysetModalService.show({
      studysetCreationData: {
        shared: false,
        colorId: 0,
        examDate: null,
        creationMode: this.mode(),
        studysetName: title,
        summaryContent: content,
        flashcardSelectionInfos: this.selectionInfos(),
        flashcardsSourceStudysetId: this.sourceStudyset()?.id,
      },
      trackingSource: this.trackingSource() ?? this.guessTrackingSource(),
      hideExamDate: this.isForExam(),
    });
  }

  /**
   * Used when the opener has named no source. Generated content wins over the address; otherwise
   * the first matching word counts, so an address with both `search` and `studyset` in it gives
   * `search`. Without a match the result is undefined.
   */
  private guessTrackingSource(): string | undefined {
    if (isGeneratedContentDestinationMode(this.mode())) return 'explain-ai';
    return ['search', 'studyset'].find((area) => this.router.url.includes(area));
  }

  /**
   * Logs and reports the error, then waits for the alert before closing, so that the modal does
   * not vanish without an explanation.
   */
  private onLoadingFailed(error: unknown): void {
    this.loggerService.error(error);
    this.sentryService.reportToSentry(
      'FlashcardsDestinationSelectionModalComponent: Error while loading studysets for flashcard move',
      error,
    );
    void this.customDialogService
      .showAlertMessage('ERROR.ERROR_SUBJECTS_GET')
      .then(() => this.close({ wasMovedSuccessfully: false }));
  }

  private async close(closing?: ContentDestinationClosing): Promise<void> {
    // Has to be set before the await: `finalize` in destinationSelected can run right after this
    // call, while the modal is still being dismissed.
    this.isClosing = true;
    await this.host.nativeElement.closest('ion-modal')?.dismiss(closing);
  }

  /**
   * The screen name is fixed here; callers choose the action.
   */
  private trackExamJourney(action: string): void {
    this.examJourneyTrackingService.track('select_studyset', action);
  }
}
