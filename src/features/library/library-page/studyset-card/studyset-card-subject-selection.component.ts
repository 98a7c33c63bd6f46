import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { isStudysetCreator } from '@/models/studyset-predicates';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';
import { StudysetCardSubjectSelectionStore } from './studyset-card-subject-selection.store';
import { StudysetCardComponent } from './studyset-card.component';

/** A studyset in the library, which also asks for its subject when it has none. */
@Component({
  selector: 'app-studyset-card-subject-selection',
  imports: [
    IconButtonComponent,
    LocalizedPropertyPipe,
    MaintopicBadgeComponent,
    PreventParentActivatedDirective,
    StudysetCardComponent,
    TranslatePipe,
  ],
  templateUrl: './studyset-card-subject-selection.component.html',
  styleUrl: './studyset-card-subject-selection.component.css',
  providers: [StudysetCardSubjectSelectionStore],
})
export class StudysetCardSubjectSelectionComponent {
  readonly studysetId = input.required<number>();
  /** Its place in the list, from 0. */
  readonly index = input(0);

  protected readonly store = inject(StudysetCardSubjectSelectionStore);
  protected readonly subjectCreationLabel = computed(() =>
    isStudysetCreator(this.store.studyset()) ? 'SUBJECT_TAGGING.ADD_SUBJECT' : 'SUBJECT_TAGGING.SUGGEST_SUBJECT',
  );

  constructor() {
    effect(() => {
      const id = this.studysetId();
      untracked(() => this.store.setStudysetId(id));
    });
  }

  protected choose(event: Event): void {
    event.stopPropagation();
    this.store.onAddSuggestSubjectClick(this.index());
  }
}
