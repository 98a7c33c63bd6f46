import { Component, inject, input } from '@angular/core';
import { Studyset } from '@/models/studyset';
import { ContentType } from '@/models/studyset-detail-tab';
import { ContentGroupComponent } from '@/ui/widgets/content-group/content-group.component';
import { StudysetPageStore } from '../studyset-page.store';

/** The exercises of one of the makers' own studysets. The list itself is still to be built. */
@Component({
  selector: 'app-exercise-overview',
  imports: [ContentGroupComponent],
  template: `
    @if (vm(); as vm) {
      <app-content-group [type]="type" [count]="vm.studyset.exerciseCount" [displayShowAllButton]="false" />
    }
  `,
})
export class ExerciseOverviewComponent {
  readonly studyset = input<Studyset>();
  readonly active = input(false);

  protected readonly vm = inject(StudysetPageStore).viewModel;
  protected readonly type = ContentType.EXERCISES;
}
