/*
 * Draws the exercise list from two sources that belong to the same page: the store's view model
 * gives the exercises and the studyset, and the pages object tells whether a load is running or
 * has failed. When the list asks for more, the request goes to the store.
 */
import { Component, inject, input } from '@angular/core';
import { ExerciseContentComponent } from '@/features/summaries/public/exercise-list/exercise-content.component';
import { Studyset } from '@/models/studyset';
import { StudysetExercisesService } from '../studyset-exercises.service';
import { StudysetPageStore } from '../studyset-page.store';

/** The exercises tab of a studyset's page. */
@Component({
  selector: 'app-exercise-overview',
  imports: [ExerciseContentComponent],
  template: `
    @if (vm(); as vm) {
      <app-exercise-content
        [exercises]="vm.exercises"
        [exerciseStudysetTags]="vm.exerciseStudysetTags"
        [hasFailed]="pages.hasFailed()"
        [infiniteScrollEnabled]="vm.exercisesInfiniteScrollEnabled"
        [isLoading]="vm.loading || pages.isLoading()"
        [studyset]="vm.studyset"
        (loadMoreExercises)="loadMore()"
      />
    }
  `,
})
export class ExerciseOverviewComponent {
  readonly studyset = input<Studyset>();
  readonly active = input(false);

  private readonly studysetPageStore = inject(StudysetPageStore);
  protected readonly pages = inject(StudysetExercisesService).pages;
  protected readonly vm = this.studysetPageStore.viewModel;

  protected loadMore(): void {
    // Nothing is done with the result here, since the list is drawn from the view model.
    this.studysetPageStore.loadMoreExercises().subscribe();
  }
}
