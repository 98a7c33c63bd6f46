/*
 * Shows the same card in two layouts, chosen by the carousel input: a row with the first few
 * exercises, or a long list of all of them. Both use one template for the card, so its bindings
 * and handlers exist only once. A click on a card leads to the exercise within its studyset, and
 * the button for more leads to the menu for reporting.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { ReportActionsService } from '@/features/flashcards/public/report-actions.service';
import { ReportContentType } from '@/features/guidance/public/feedback.service';
import { Exercise } from '@/models/exercise';
import { Studyset } from '@/models/studyset';
import { Tag } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { ExerciseCardComponent } from './exercise-card.component';

/**
 * Limits only the row: of 23 exercises it shows 10, of 4 all 4.
 */
const MAX_CARDS_IN_ROW = 10;

/** The exercises of a studyset below each other, or the first of them in a row that is swiped sideways. */
@Component({
  selector: 'app-exercise-list',
  imports: [ExerciseCardComponent, ListLayoutComponent, LongListComponent, LongListItemDirective, NgTemplateOutlet],
  template: `
    @if (carousel()) {
      <app-list-layout carousel>
        @for (exercise of firstExercises(); track exercise.id) {
          <ng-container [ngTemplateOutlet]="card" [ngTemplateOutletContext]="{ $implicit: exercise }" />
        }
      </app-list-layout>
    } @else {
      <app-long-list [ids]="ids()">
        <ng-container
          *appLongListItem="let id; index as index"
          [ngTemplateOutlet]="card"
          [ngTemplateOutletContext]="{ $implicit: exercises()[index] }"
        />
      </app-long-list>
    }
    <ng-template #card let-exercise>
      <app-exercise-card
        [exercise]="exercise"
        [exerciseStudysetTags]="exerciseStudysetTags()"
        (exerciseClick)="onExerciseClick(exercise)"
        (moreClicked)="onMoreClicked($event)"
      />
    </ng-template>
  `,
  styles: `
    app-list-layout {
      /* From edge to edge of the page */
      margin: 0 var(--page-bleed);
      --list-layout-item-width: min(85vw, 34rem);
    }
  `,
})
export class ExerciseListComponent {
  readonly exercises = input<readonly Exercise[]>([]);
  readonly exerciseStudysetTags = input<readonly Tag[]>([]);
  readonly studyset = input.required<Studyset>();
  /**
   * The bare attribute is enough: it arrives as an empty string, which booleanAttribute turns into
   * true.
   */
  readonly carousel = input(false, { transform: booleanAttribute });

  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);
  private readonly reportActionsService = inject(ReportActionsService);

  /**
   * Has to keep the order and length of exercises(), because the template receives an index from
   * the long list and looks up the exercise at that place. Sorting or filtering only the ids would
   * put the wrong exercise on a card.
   */
  protected readonly ids = computed(() => this.exercises().map(({ id }) => id));
  protected readonly firstExercises = computed(() => this.exercises().slice(0, MAX_CARDS_IN_ROW));

  /**
   * Tracked before the navigation starts, whose outcome is not awaited.
   */
  protected onExerciseClick({ id }: Exercise): void {
    this.analyticsService.trackEvent({ action: 'consumer_tap_exercise' });
    void this.navigationService.navigateToStudysetExercise(this.studyset().id, id);
  }
  /**
   * The id comes from the card's output and is the one reported, while the studyset is added here,
   * as the card does not know it.
   */
  protected onMoreClicked(id: number): void {
    void this.reportActionsService.showReportMenu({
      reportedContentId: id,
      contentType: ReportContentType.EXERCISE,
      studysetId: this.studyset().id,
    });
  }
}
