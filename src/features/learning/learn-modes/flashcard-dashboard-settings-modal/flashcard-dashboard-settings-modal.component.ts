/*
 * Edits a copy of the saved chunk size and card order, and writes both back together in submit().
 * The saved values are read once and stay as they were on opening, while chunkSize and orderMode
 * hold the edits. Pausing and resetting the progress of the given studyset are separate paths:
 * each asks in a dialog first and calls the service from its confirm handler. Results are told by
 * toast, and the modal closes itself through the ion-modal element around it.
 */
import { Component, ElementRef, TemplateRef, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, take } from 'rxjs';
import { AnalyticsEvent } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { FlashcardOrderMode, FlashcardOrderModeConverter } from '@/models/flashcard-order-mode';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterSelectComponent } from '@/ui/widgets/filter-dialog/filter-select.component';
import { SelectViewComponent } from '@/ui/widgets/filter-dialog/select-view.component';
import { NumberInputComponent } from '@/ui/widgets/number-input/number-input.component';
import { TruncateCenterWithEllipsisPipe } from '@/ui/widgets/truncate-center.pipe';
import { SpacedRepetitionSettingsService } from '../../spaced-repetition/spaced-repetition-settings.service';
import { SpacedRepetitionUtilService } from '../../public/spaced-repetition-util.service';
import { SpacedRepetitionService } from '../../public/spaced-repetition.service';

/**
 * Stands in until the saved settings have arrived, or when they hold no chunk size; it lies within
 * the bounds of 5 and 20 below.
 */
const DEFAULT_CHUNK_SIZE = 15;

/** The settings of spaced repetition for all studysets, and what can be done with its progress in one of them. */
@Component({
  selector: 'app-flashcard-dashboard-settings-modal',
  imports: [
    ButtonComponent,
    FilterDialogPresentationComponent,
    FilterSelectComponent,
    MirelColorDirective,
    NumberInputComponent,
    SelectViewComponent,
    TranslatePipe,
    TruncateCenterWithEllipsisPipe,
  ],
  templateUrl: './flashcard-dashboard-settings-modal.component.html',
  styleUrl: './flashcard-dashboard-settings-modal.component.css',
})
export class FlashcardDashboardSettingsModalComponent {
  readonly studyset = input<Studyset>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly spacedRepetitionService = inject(SpacedRepetitionService);
  private readonly spacedRepetitionSettingsService = inject(SpacedRepetitionSettingsService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly minimumChunkSize = 5;
  protected readonly maximumChunkSize = 20;
  protected readonly orderOptions = [FlashcardOrderMode.RANDOM, FlashcardOrderMode.OLDEST_FIRST];
  protected readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  /**
   * Template of the sub page for choosing the order; null means that none is open.
   */
  protected readonly orderSubPage = signal<TemplateRef<unknown> | null>(null);
  protected readonly isSaving = signal(false);
  /**
   * The same state as isSaving, for consumers that need an observable.
   */
  protected readonly isSaving$ = toObservable(this.isSaving);

  /**
   * Undefined until both streams have emitted. take(1) matters: a later value, such as the one
   * just saved, would reset the edits below and replace the earlier size that save() reports to
   * analytics.
   */
  private readonly savedSettings = toSignal(
    combineLatest([
      this.spacedRepetitionSettingsService.getChunkSize(),
      this.spacedRepetitionSettingsService.getOrderMode(),
    ]).pipe(take(1)),
  );
  private readonly savedChunkSize = computed(() => this.savedSettings()?.[0] ?? DEFAULT_CHUNK_SIZE);
  /**
   * The order is stored as a backend value and converted here; RANDOM applies until it has loaded.
   */
  private readonly savedOrderMode = computed(() => {
    const settings = this.savedSettings();
    return settings ? FlashcardOrderModeConverter.from(settings[1]) : FlashcardOrderMode.RANDOM;
  });
  /**
   * Writable, but set again whenever the saved value changes. With a stored size of 20 it goes
   * from 15 to 20 on loading, and from then on only edits change it.
   */
  protected readonly chunkSize = linkedSignal(this.savedChunkSize);
  protected readonly orderMode = linkedSignal(this.savedOrderMode);

  /**
   * Undefined keeps the order as it is, but the sub page closes either way.
   */
  protected onChangeOrderMode(orderMode: FlashcardOrderMode | undefined): void {
    if (orderMode) this.orderMode.set(orderMode);
    this.orderSubPage.set(null);
  }

  /**
   * Failures of save() end in the catch block, which does not rethrow, so the flag is cleared and
   * the modal closed after an error too.
   */
  protected async submit(): Promise<void> {
    if (this.isSaving()) return;
    // Set before the first await, so that a second tap during the request is turned away by the
    // check above.
    this.isSaving.set(true);
    try {
      // Without await a rejected save would slip past the catch block.
      await this.save();
    } catch (error) {
      this.loggerService.error(error);
      this.sentryService.reportToSentry(error);
      this.showToast('FLASHCARD_DASHBOARD.SAVE_ERROR_TOAST_MESSAGE', ToastType.ERROR);
    }
    this.isSaving.set(false);
    this.closeModal();
  }
  protected cancel(): void {
    this.closeModal();
  }

  /**
   * Changes nothing by itself: the service is called when the user confirms. The experiment with
   * renamed modes affects only the title.
   */
  protected pauseSpacedRepetition(): void {
    void this.customDialogService.showSimpleDialog({
      headingTranslationKey: this.shouldRenameLearnModes()
        ? 'FLASHCARD_DASHBOARD.AB_SPACED_REPETITION_PAUSE_CONFIRM_TITLE'
        : 'FLASHCARD_DASHBOARD.SPACED_REPETITION_PAUSE_CONFIRM_TITLE',
      textTranslationKey: 'FLASHCARD_DASHBOARD.SPACED_REPETITION_PAUSE_CONFIRM_TEXT',
      confirmButtonTranslationKey: 'GLOBAL.YES',
      // The studyset is read at the moment of confirming. The modal closes once the promise has
      // resolved; after a failure it stays open under the error toast, so the user can try again.
      confirmHandler: () =>
        void this.spacedRepetitionService.pauseSpacedRepetition(this.studyset()).then(
          () => this.closeModal(),
          (error: unknown) => {
            this.loggerService.error(error);
            this.showToast('FLASHCARD_DASHBOARD.SAVE_ERROR_TOAST_MESSAGE', ToastType.ERROR);
          },
        ),
    });
  }

  protected resetSpacedRepetition(): void {
    // Read once, so that the studyset named in the question is also the one that is reset, even if
    // the input changes while the dialog is open.
    const studyset = this.studyset();
    void this.customDialogService.showSimpleDialog({
      headingTranslationKey: this.shouldRenameLearnModes()
        ? 'FLASHCARD_DASHBOARD.AB_SPACED_REPETITION_RESET_CONFIRM_TITLE'
        : 'FLASHCARD_DASHBOARD.SPACED_REPETITION_RESET_CONFIRM_TITLE',
      textTranslationKey: 'FLASHCARD_DASHBOARD.SPACED_REPETITION_RESET_CONFIRM_TEXT',
      textTranslationParams: { studysetName: studyset?.name },
      confirmButtonTranslationKey: 'FLASHCARD_DASHBOARD.RESET',
      isDestructive: true,
      // The service answers with an observable here, not with a promise as for pausing, so the
      // outcome is handled in subscribe. An error leaves the modal open.
      confirmHandler: () =>
        void this.spacedRepetitionService.resetSpacedRepetition(studyset).subscribe({
          next: () => this.closeModal(),
          error: () => this.showToast('ERROR.ERROR_RESET_SPACED_REPETITION', ToastType.ERROR),
        }),
    });
  }

  /**
   * Sends both settings in one request, then reports success by toast and analytics. What the
   * request throws is left to submit().
   */
  private async save(): Promise<void> {
    // Both edits are read before the await, so the comparison and the tracking below use what was
    // sent, even if a field changes in the meantime.
    const chunkSize = this.chunkSize();
    const orderMode = this.orderMode();
    // A missing user counts as a failure as well, since undefined differs from the size. If 20 was
    // sent and the answer says 15, the method ends with the error toast and tracks nothing.
    const user = await firstValueOrNull(
      this.spacedRepetitionSettingsService.patchChunkSizeAndOrderMode(
        chunkSize,
        FlashcardOrderModeConverter.toBackendString(orderMode),
      ),
    );
    // The service has reported that the server kept another size
    if (user?.settings.spacedRepetitionChunkSize !== chunkSize)
      return this.showToast('FLASHCARD_DASHBOARD.SAVE_ERROR_TOAST_MESSAGE', ToastType.ERROR);
    const studyset = this.studyset();
    // Reached only when the size was accepted. The saved signals still hold the state from
    // opening: after a change from 15 to 20, cycleSize is 20 and cycleSizeBefore 15.
    this.analyticsService.trackEvent({
      action: AnalyticsEvent.SPACED_REPETITION_SETTINGS_INTERACT,
      properties: {
        action: 'change_settings',
        cycleSize: chunkSize,
        cycleSizeBefore: this.savedChunkSize(),
        flashcardCount: studyset ? SpacedRepetitionUtilService.getFlashcardCount(studyset) : 0,
        flashcardsDueForReview: SpacedRepetitionUtilService.getReviewCount(studyset),
        order: FlashcardOrderModeConverter.toTrackEvent(orderMode, this.savedOrderMode()),
      },
    });
    this.showToast('FLASHCARD_DASHBOARD.SAVE_SUCCESS_TOAST_MESSAGE', ToastType.SUCCESS);
  }

  /**
   * Callers do not wait for the toast, so its failure is caught here; otherwise it would surface
   * as an unhandled rejection.
   */
  private showToast(translationKey: string, type: ToastType): void {
    this.utilsService.showToastMessage(this.translationService.get(translationKey), type).catch((error: unknown) => {
      this.loggerService.error(error);
      this.sentryService.reportToSentry(error);
    });
  }

  /**
   * Looks upwards from the component's own element, so no reference to the modal has to be passed
   * in. Outside an ion-modal nothing happens.
   */
  private closeModal(): void {
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }
}
