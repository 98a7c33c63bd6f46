/*
 * Frames the exercise list of a studyset with what belongs to filtering it. The exercises come in
 * through an input and are not filtered here: opening the filter goes to a modal service,
 * resetting it writes to the store, and a changed list has to arrive through the input again.
 * Loading more is likewise only requested, by an output.
 */
import { Component, booleanAttribute, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { Exercise } from '@/models/exercise';
import { getDefaultExerciseFilter } from '@/models/exercise-filter';
import { Studyset } from '@/models/studyset';
import { ContentType } from '@/models/studyset-detail-tab';
import { Tag } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ExerciseFilterPage, ExerciseFilterService } from '../../exercises/exercise-filter/exercise-filter.service';
import { ExerciseListComponent } from './exercise-list.component';

/** All exercises of a studyset that pass its filter. The page around it loads them. */
@Component({
  selector: 'app-exercise-content',
  imports: [
    ContentGroupComponent,
    ExerciseListComponent,
    IconButtonComponent,
    ListEndComponent,
    ListStateComponent,
    TranslatePipe,
  ],
  templateUrl: './exercise-content.component.html',
})
export class ExerciseContentComponent {
  readonly exercises = input<readonly Exercise[]>([]);
  readonly exerciseStudysetTags = input<readonly Tag[]>([]);
  readonly studyset = input.required<Studyset>();
  /**
   * With booleanAttribute the bare attribute counts as true, and the string 'false' as false.
   */
  readonly infiniteScrollEnabled = input(false, { transform: booleanAttribute });
  readonly isLoading = input(false, { transform: booleanAttribute });
  readonly hasFailed = input(false, { transform: booleanAttribute });
  /**
   * Whoever listens has to load the next exercises and pass them in through the input.
   */
  readonly loadMoreExercises = output();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly exerciseFilterService = inject(ExerciseFilterService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);

  /**
   * Held as a member because the template cannot reach the imported constant.
   */
  protected readonly type = ContentType.EXERCISES;

  protected openFilterModal(): void {
    const page = ExerciseFilterPage.LIST;
    this.analyticsService.trackEvent({ action: 'exercise_filter_open', properties: { page } });
    // The page goes along, as it does in the event above, so that the modal knows from where it
    // was opened.
    void this.exerciseFilterService.showFilterModal({ page, studyset: this.studyset() });
  }
  protected onResetFilter(): void {
    // The filter is set by studyset id, with the same facade method that ExercisePageStore uses
    // for a studyset, so list and exercise page share it.
    this.exercisesStoreFacade.setFilterForStudyset(this.studyset().id, getDefaultExerciseFilter());
    this.analyticsService.trackEvent({
      action: 'exercise_filter_reset',
      properties: { page: ExerciseFilterPage.LIST },
    });
  }
}
