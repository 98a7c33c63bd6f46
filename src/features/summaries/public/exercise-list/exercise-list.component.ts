import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import { Exercise } from '@/models/exercise';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { ExerciseCardComponent } from './exercise-card.component';

const MAX_CARDS_IN_ROW = 10;

/** The exercises of a studyset below each other, or the first of them in a row that is swiped sideways. */
@Component({
  selector: 'app-exercise-list',
  imports: [ExerciseCardComponent, ListLayoutComponent],
  template: `
    <app-list-layout [carousel]="carousel()">
      @for (exercise of shownExercises(); track exercise.id) {
        <app-exercise-card
          [exercise]="exercise"
          [exerciseStudysetTags]="exerciseStudysetTags()"
          (exerciseClick)="onExerciseClick(exercise)"
          (moreClicked)="onMoreClicked($event)"
        />
      }
    </app-list-layout>
  `,
  styles: `
    :host {
      display: block;
      /* From edge to edge of the page */
      margin: 0 var(--page-bleed);
      --list-layout-gap: var(--spacer-md);
      --list-layout-item-width: min(85vw, 34rem);
    }
  `,
})
export class ExerciseListComponent {
  readonly exercises = input<readonly Exercise[]>([]);
  readonly exerciseStudysetTags = input<readonly Tag[]>([]);
  readonly studyset = input.required<Studyset>();
  readonly carousel = input(false, { transform: booleanAttribute });

  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);
  private readonly reportActionsService = inject(ReportActionsService);

  protected readonly shownExercises = computed(() =>
    this.carousel() ? this.exercises().slice(0, MAX_CARDS_IN_ROW) : this.exercises(),
  );

  protected onExerciseClick({ id }: Exercise): void {
    this.analyticsService.trackEvent({ action: 'consumer_tap_exercise' });
    void this.navigationService.navigateToStudysetExercise(this.studyset().id, id);
  }
  protected onMoreClicked(id: number): void {
    void this.reportActionsService.showReportMenu({
      reportedContentId: id,
      contentType: ReportContentType.EXERCISE,
      studysetId: this.studyset().id,
    });
  }
}
