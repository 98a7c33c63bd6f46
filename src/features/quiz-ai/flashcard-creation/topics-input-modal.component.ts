/*
 * Keeps a list of topics with their selection and has the AI write flashcards for each selected
 * one. The list starts from the proposals and can be changed by adding, toggling one or toggling
 * all; the selection, the limits and the estimate are derived from it. A submit sends one request
 * per selected topic, waits for all of them and adds up their counts. One card in total is enough
 * to close the sheet, while a sum of zero brings a message and leaves the topics as they are.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { catchError, defaultIfEmpty, finalize, forkJoin, map, of } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Studyset } from '@/models/studyset';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { BulkGenerateFlashcardsService } from '../public/tasks/bulk-generate-flashcards.service';
import { AiTrackingEventsService } from './ai-tracking-events.service';
import { CreationModeState, closeSheet } from './creation-sheet-answer';

/**
 * Topics are replaced and not changed in place, so that the signals notice a new selection.
 */
interface GeneratedTopic {
  readonly name: string;
  readonly isSelected: boolean;
}

/**
 * Of 8 proposals the first 5 start out selected, which makes an estimate of 5 * 10 = 50 cards.
 */
const DefaultSelectedTopicAmount = 5;
/** One by one no more can be selected. */
const MaxSelectedTopics = 10;
/**
 * Concerns adding only: proposals beyond this number are not cut off.
 */
const MaxTopics = 20;
const GeneratedFlashcardsPerTopic = 10;

/** Has the AI write flashcards about topics, which it has proposed or the user has added. */
@Component({
  selector: 'app-topics-input-modal',
  imports: [
    BottomSheetTemplateComponent,
    ButtonComponent,
    FormFieldComponent,
    IconButtonComponent,
    InputDirective,
    LinkButtonComponent,
    SpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './topics-input-modal.component.html',
  styleUrl: './topics-input-modal.component.css',
})
export class TopicsInputModalComponent {
  readonly studyset = input.required<Studyset>();
  readonly createdTopics = input<readonly string[]>([]);

  private readonly aiTrackingEventsService = inject(AiTrackingEventsService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly closeSheet = closeSheet;
  protected readonly CreationModeState = CreationModeState;

  /**
   * Can be written like a signal, but starts anew from the proposals if the input changes; added
   * topics and the selection are lost then.
   */
  protected readonly generatedTopics = linkedSignal<readonly GeneratedTopic[]>(() =>
    this.createdTopics().map((name, i) => ({ name, isSelected: i < DefaultSelectedTopicAmount })),
  );
  protected readonly selectedTopics = computed(() => this.generatedTopics().filter(({ isSelected }) => isSelected));
  /**
   * Also true for an empty list, as 0 equals 0.
   */
  protected readonly areAllSelected = computed(() => this.selectedTopics().length === this.generatedTopics().length);
  protected readonly canAddTopics = computed(() => this.generatedTopics().length < MaxTopics);
  protected readonly flashcardApproximationCount = computed(
    () => this.selectedTopics().length * GeneratedFlashcardsPerTopic,
  );
  /**
   * Looks at the whole selection. After toggleAll has selected 20 topics, 11 have to be deselected
   * before a single one can be selected again.
   */
  private readonly canSelectMore = computed(() => this.selectedTopics().length < MaxSelectedTopics);
  protected readonly isLoading = signal(false);

  /**
   * With 3 of 12 selected this selects all 12, and the next call deselects them all. The limit of
   * ten does not apply here.
   */
  protected toggleAll(): void {
    const isSelected = !this.areAllSelected();
    this.generatedTopics.update((topics) => topics.map(({ name }) => ({ name, isSelected })));
  }

  /**
   * Deselecting works at any count, because !topic.isSelected is already false then. Selecting an
   * eleventh topic leaves it as it was. canSelectMore still sees the old list here, as the new one
   * is set only after the callback.
   */
  protected toggleTopicSelection(index: number): void {
    this.generatedTopics.update((topics) =>
      topics.map((topic, i) =>
        i === index ? { ...topic, isSelected: !topic.isSelected && this.canSelectMore() } : topic,
      ),
    );
  }

  /** One that is there already is only selected. */
  protected addTopic(field: HTMLInputElement): void {
    const name = field.value.trim();
    if (!name) return;
    const topics = this.generatedTopics();
    // Ignores case, so " cells " finds "Cells" and no second request is made for the same topic;
    // the spelling in the list stays.
    const index = topics.findIndex((topic) => topic.name.toLowerCase() === name.toLowerCase());
    // A new topic goes to the end. With 10 already selected it is still added, only unselected.
    if (index < 0) this.generatedTopics.set([...topics, { name, isSelected: this.canSelectMore() }]);
    else if (!topics[index]?.isSelected) this.toggleTopicSelection(index);
    field.value = '';
  }

  /** Goes on when the sheet is closed. */
  protected generateFlashcards(): void {
    // A second tap can come before the button is disabled
    if (this.isLoading()) return;
    const studyset = this.studyset();
    // A copy of the names as they are now: changing the selection during the wait affects neither
    // the requests nor the events.
    const selectedTopics = this.selectedTopics().map(({ name }) => name);
    const feature = AiGeneratedSource.GENERATE_FROM_TOPICS;
    const start = performance.now();
    this.aiTrackingEventsService.trackGenerationByTopicsSubmitEvent({
      studyset,
      selectedTopics,
      createdTopics: this.createdTopics(),
      properties: {
        generatedFlashcardCount: this.flashcardApproximationCount(),
        autoSuggestedTopicsCount: this.generatedTopics().length,
      },
    });
    // Set before the requests start, so that finalize is the one to clear it in the end.
    this.isLoading.set(true);
    // Starts the requests together and gives one result when the last has ended: counts of 10, 0
    // and 8 make 18. Without a selected topic forkJoin completes without a value, so neither the
    // message nor the closing happens and only finalize runs.
    forkJoin(selectedTopics.map((topic) => this.countGenerated(studyset, topic)))
      .pipe(
        map((counts) => counts.reduce((sum, count) => sum + count, 0)),
        finalize(() => this.isLoading.set(false)),
      )
      .subscribe((count) => {
        // The topics stay, for another try
        if (!count) return void this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARD_GENERATION');
        // The time covers the whole wait, up to the slowest topic.
        this.aiTrackingEventsService.trackFlashcardCreationEvent(studyset, feature, count, performance.now() - start);
        closeSheet(this.host);
      });
  }

  /** A topic that fails only lacks its cards. */
  private countGenerated({ id }: Studyset, topic: string) {
    const params = { feature: AiGeneratedSource.GENERATE_FROM_TOPICS, createTag: true, topic };
    // The error has to be caught here, for each topic, because forkJoin would give up all results
    // at the first one. The default has a similar reason: a request that completed without a value
    // would make forkJoin complete without a sum.
    return this.bulkGenerateFlashcardsService.generate(id, params).pipe(
      map(({ generatedFlashcardCount }) => generatedFlashcardCount),
      catchError((error: unknown) => {
        this.loggerService.warn('Flashcards were not generated:', topic, error);
        return of(0);
      }),
      defaultIfEmpty(0),
    );
  }
}
