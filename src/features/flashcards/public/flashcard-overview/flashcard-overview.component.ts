/*
 * Connects the flashcards tab with the services around it: it hands the studyset to the selection
 * store and the devtools, follows whether cards are being generated, and tracks when the tab is
 * opened. The `studyset` input drives the first three, while `active` drives the tracking alone.
 * Creating cards is left to the modal service.
 */
import { Component, booleanAttribute, computed, effect, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { AiCreationModalsService } from '@/features/quiz-ai/public/ai-creation-modals.service';
import { StudysetDevtoolsService } from '@/features/learning/public/studyset-devtools.service';
import { BulkGenerateFlashcardsService } from '@/features/quiz-ai/public/tasks/bulk-generate-flashcards.service';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { CreateButtonComponent } from '@/ui/widgets/create-button/create-button.component';
import { FlashcardListComponent } from '../../flashcard-list/flashcard-list.component';
import { FlashcardsGenerationLoadingComponent } from '../flashcard-content/flashcards-generation-loading.component';
import { FlashcardListSelectionStore } from '../flashcard-selection/flashcard-list-selection.store';

/** The flashcards tab of a studyset's page: the list, or the way to the first cards. */
@Component({
  selector: 'app-flashcard-overview',
  imports: [
    CreateButtonComponent,
    FlashcardListComponent,
    FlashcardsGenerationLoadingComponent,
    InfoCardComponent,
    TranslatePipe,
  ],
  templateUrl: './flashcard-overview.component.html',
  styleUrl: './flashcard-overview.component.css',
})
export class FlashcardOverviewComponent {
  readonly studyset = input.required<Studyset>();
  /** Whether the tab is the one on screen. */
  readonly active = input(false, { transform: booleanAttribute });

  private readonly aiCreationModalsService = inject(AiCreationModalsService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly bulkGenerateFlashcardsService = inject(BulkGenerateFlashcardsService);
  private readonly selectionStore = inject(FlashcardListSelectionStore);

  protected readonly actionButtonsId = ElementId.FLASHCARD_ACTION_BUTTONS;
  /**
   * Compared by value, so a new studyset object with the same id does not subscribe to the
   * generation state again.
   */
  private readonly studysetId = computed(() => this.studyset().id);
  /**
   * `switchMap` drops the state of the former studyset when the id changes. Before the first
   * emission the signal is false rather than undefined.
   */
  protected readonly isGenerating = toSignal(
    toObservable(this.studysetId).pipe(switchMap((id) => this.bulkGenerateFlashcardsService.isProcessing(id))),
    { initialValue: false },
  );

  /**
   * Effects need the injection context of the constructor. They run later, when the required
   * `studyset` is set; reading it directly here would throw.
   */
  constructor() {
    effect(() => this.selectionStore.setStudyset(this.studyset()));
    const studysetDevtoolsService = inject(StudysetDevtoolsService);
    effect(() => studysetDevtoolsService.registerFastForwardReview(this.studyset()));
    // `active` is read before the early return, so the effect runs again when the tab comes back.
    // Going from false to true, to false and to true again tracks two openings. The studyset is
    // not read here, so another one does not in itself count as an opening.
    effect(() => {
      if (!this.active()) return;
      this.analyticsService.trackPageView('FlashcardOverview');
      this.analyticsService.trackEvent({ action: 'flashcard_overview_open' });
    });
  }

  protected createFlashcards(): void {
    void this.aiCreationModalsService.openCreationModeModal(this.studyset(), 'studyset_flashcards');
  }
}
