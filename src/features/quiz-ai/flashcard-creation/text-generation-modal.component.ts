/*
 * Takes a text, checks its length and has the AI make flashcards from it. The form control holds
 * the text, and signals derived from it give the estimated number of cards and decide when an
 * error is due: at once for a text that is too long, only after a pause for one that is empty or
 * too short. A submit sends the text together with the estimate and closes the sheet if at least
 * one card was made. With none, or after a failure, a message comes up and the sheet is left open.
 */
import { Component, ElementRef, computed, effect, inject, input, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { debounceTime, distinctUntilChanged, finalize, map, merge } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { noWhitespaceValidator } from '@/core/util/no-whitespace.validator';
import { AiGeneratedSource } from '@/models/ai-generated-source';
import { Studyset } from '@/models/studyset';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { BulkGenerateFlashcardsService } from '../public/tasks/bulk-generate-flashcards.service';
import { AiTrackingEventsService } from './ai-tracking-events.service';
import { CreationModeState, closeSheet } from './creation-sheet-answer';

/**
 * A text within this limit asks for 20 cards at most, as 3000 / 150 = 20.
 */
const MaxCharacterCount = 3000;
/** Characters that make about one flashcard. */
const FlashcardApproximationRate = 150;
/** In milliseconds: who still writes is not told that it is too little. */
const PauseBeforeError = 3000;

/** Has the AI write flashcards about a text of the user, which stays there until it has. */
@Component({
  selector: 'app-text-generation-modal',
  imports: [
    BottomSheetTemplateComponent,
    ButtonComponent,
    FormFieldComponent,
    InputDirective,
    ReactiveFormsModule,
    SpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './text-generation-modal.component.html',
  styleUrl: './text-generation-modal.component.css',
})
export class TextGenerationModalComponent {
  readonly studyset = input.required<Studyset>();

  private readonly aiTrackingEventsService = inject(AiTrackingEventsService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  protected readonly closeSheet = closeSheet;
  protected readonly CreationModeState = CreationModeState;
  protected readonly maxCharacterCount = MaxCharacterCount;
  protected readonly flashcardApproximationRate = FlashcardApproximationRate;
  protected readonly hintId = 'text-generation-hint';

  /**
   * The minimum is one above the rate, to match the <= in hasError: 150 characters are too few,
   * 151 are enough. minLength lets an empty value pass, so it alone does not stop an empty text.
   */
  protected readonly textareaControl = new FormControl('', {
    nonNullable: true,
    validators: [
      Validators.minLength(FlashcardApproximationRate + 1),
      Validators.maxLength(MaxCharacterCount),
      noWhitespaceValidator,
    ],
  });
  /**
   * valueChanges sends nothing for the value that the control starts with, so the signal needs the
   * same empty text as its own start.
   */
  protected readonly text = toSignal(this.textareaControl.valueChanges, { initialValue: '' });
  protected readonly isLoading = signal(false);
  /**
   * Rounds up: 151 and 300 characters both give 2 cards, 301 give 3 and an empty text gives 0. The
   * result is also the amount that the request asks for.
   */
  protected readonly flashcardApproximationCount = computed(() =>
    Math.ceil(this.text().length / FlashcardApproximationRate),
  );

  /**
   * Spaces alone make an empty text here, although they count in the length checks.
   */
  protected readonly isEmpty = computed(() => !this.text().trim());
  /**
   * Exactly 3000 characters still fit, as they do for the validator.
   */
  protected readonly isTooLong = computed(() => this.text().length > MaxCharacterCount);
  /**
   * May read hasPaused although that is declared further down: a computed runs only when it is
   * first read, and by then the fields are set.
   */
  protected readonly hasError = computed(
    () =>
      this.isTooLong() || (this.hasPaused() && (this.isEmpty() || this.text().length <= FlashcardApproximationRate)),
  );
  /**
   * Each change gives false at once, which takes back a note about a short text; true can follow
   * only after 3000 ms without a change. It starts as false, so an untouched field shows no error.
   */
  private readonly hasPaused = toSignal(
    merge(
      this.textareaControl.valueChanges.pipe(map(() => false)),
      this.textareaControl.valueChanges.pipe(
        debounceTime(PauseBeforeError),
        distinctUntilChanged(),
        map(() => true),
      ),
    ),
    { initialValue: false },
  );

  constructor() {
    // Sent once per sheet: at the first text that is too long the effect reports it and destroys
    // itself. The constant is set by then, because an effect does not run before the constructor
    // is through.
    const warning = effect(() => {
      if (!this.isTooLong()) return;
      this.aiTrackingEventsService.trackShowTextWarningEvent();
      warning.destroy();
    });
  }

  /** Goes on when the sheet is closed. */
  protected generateFlashcards(): void {
    // A second tap can come before the button is disabled
    if (this.isLoading()) return;
    const studyset = this.studyset();
    const text = this.textareaControl.value;
    const flashcardAmount = this.flashcardApproximationCount();
    const feature = AiGeneratedSource.FREE_TEXT;
    const start = performance.now();
    // Goes out before the request, so it counts the attempts and not the successes.
    this.aiTrackingEventsService.trackGenerationByTextSubmitEvent(studyset, flashcardAmount, text.length);
    // Set before subscribing, so that finalize has the last word even if the request ends at once.
    this.isLoading.set(true);
    this.bulkGenerateFlashcardsService
      .generate(studyset.id, { feature, flashcardAmount, text })
      .pipe(finalize(() => this.isLoading.set(false)))
      .subscribe({
        next: ({ generatedFlashcardCount: count }) => {
          // An answer without cards counts as a failure, since closing the sheet would lose the
          // text for nothing.
          if (!count) return this.showError('No flashcards');
          this.aiTrackingEventsService.trackFlashcardCreationEvent(studyset, feature, count, performance.now() - start);
          closeSheet(this.host);
        },
        error: (error) => this.showError(error),
      });
  }

  /**
   * Serves the empty answer and the failed request alike: the log gets the reason, the user the
   * same general message.
   */
  private showError(reason: unknown): void {
    this.loggerService.warn('Flashcards were not generated:', reason);
    void this.customDialogService.showAlertMessage('ERROR.ERROR_FLASHCARD_GENERATION');
  }
}
