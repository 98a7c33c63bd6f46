/*
 * Shows a short row of a studyset's exercises, or a card saying that there are none. It holds no
 * logic of its own: the inputs go on to the exercise list, and the request to see everything goes
 * up to the parent.
 */
import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Exercise } from '@/models/exercise';
import { Studyset } from '@/models/studyset';
import { ContentType } from '@/models/studyset-detail-tab';
import { Tag } from '@/models/tag';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { ExerciseListComponent } from './exercise-list.component';

/** The first exercises of a studyset, among its other content. */
@Component({
  selector: 'app-exercises-content-widget',
  imports: [ContentGroupComponent, ExerciseListComponent, InfoCardComponent, TranslatePipe],
  template: `
    <app-content-group [count]="exercises().length" [type]="type" (showAll)="showAll.emit()">
      @if (exercises().length) {
        <app-exercise-list
          carousel
          [exercises]="exercises()"
          [exerciseStudysetTags]="exerciseStudysetTags()"
          [studyset]="studyset()"
        />
      } @else {
        <ui-info-card icon="app-icon-exercise" isCenteredLayout isFlatDesign>
          <ng-container slot="header">{{ 'SUBJECT.NO_CONTENT.EXERCISES' | translate }}</ng-container>
        </ui-info-card>
      }
    </app-content-group>
  `,
  host: { 'data-cy': 'studyset-all-tab-exercises-content' },
})
export class ExercisesContentWidgetComponent {
  /**
   * Expects more than the row shows: the length is given to the group as the count, and the list
   * itself cuts the row to its first cards.
   */
  readonly exercises = input<readonly Exercise[]>([]);
  readonly exerciseStudysetTags = input<readonly Tag[]>([]);
  readonly studyset = input.required<Studyset>();
  /**
   * Passed on from the content group; the parent decides where it leads.
   */
  readonly showAll = output();

  protected readonly type = ContentType.EXERCISES;
}
