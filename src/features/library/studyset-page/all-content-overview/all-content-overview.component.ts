import { Component, inject, input, linkedSignal } from '@angular/core';
import { DocumentContentWidgetComponent } from '@/features/documents/public/document-content-widget/document-content-widget.component';
import { FlashcardContentWidgetComponent } from '@/features/flashcards/public/flashcard-content/flashcard-content-widget.component';
import { FlashcardsGenerationLoadingComponent } from '@/features/flashcards/public/flashcard-content/flashcards-generation-loading.component';
import { ExercisesContentWidgetComponent } from '@/features/summaries/public/exercise-list/exercises-content-widget.component';
import { SummaryContentWidgetComponent } from '@/features/summaries/public/summary-content-widget.component';
import { Studyset } from '@/models/studyset';
import { StudysetDetailSelection, getStudysetDetailTab } from '@/models/studyset-detail-tab';
import { NavigationService } from '@/session/navigation.service';
import { StudysetDetailTrackingService } from '@/session/studyset-detail-tracking.service';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { StudysetPageStore, StudysetPageViewModel } from '../studyset-page.store';

/** A little of everything that a studyset holds. */
@Component({
  selector: 'app-all-content-overview',
  imports: [
    DocumentContentWidgetComponent,
    ExercisesContentWidgetComponent,
    FlashcardContentWidgetComponent,
    FlashcardsGenerationLoadingComponent,
    ListStateComponent,
    SummaryContentWidgetComponent,
  ],
  templateUrl: './all-content-overview.component.html',
  styles: `
    .groups {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--spacer-lg);
    }
  `,
})
export class AllContentOverviewComponent {
  readonly studyset = input<Studyset>();
  readonly active = input(false);

  private readonly store = inject(StudysetPageStore);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetDetailTrackingService = inject(StudysetDetailTrackingService);

  /** Stands still while another tab or page is on screen. */
  protected readonly viewModel = linkedSignal<
    { readonly isActive: boolean; readonly latest: StudysetPageViewModel | undefined },
    StudysetPageViewModel | undefined
  >({
    source: () => ({ isActive: this.active(), latest: this.store.viewModel() }),
    computation: ({ isActive, latest }, previous) => (isActive ? latest : previous?.value),
  });
  protected readonly Selection = StudysetDetailSelection;

  /** Turns the page to the tab of one kind of content. */
  protected showAll(selection: StudysetDetailSelection): void {
    const studyset = this.studyset();
    if (!studyset) return;
    void this.navigationService.navigateForwardToStudyset(studyset.id, undefined, selection);
    this.studysetDetailTrackingService.trackTabChange(getStudysetDetailTab(selection, studyset), 'see_all_cta_click');
  }
}
