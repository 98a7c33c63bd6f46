/*
 * Shows the searchable subject list with `multiple`, so a button ends the choice and the whole
 * list of chosen subjects arrives at once. They are tracked as chosen and stored in normalized
 * form. Unlike the step for the field of study, this one patches the selection without asking the
 * store to continue.
 */
import { Component, inject } from '@angular/core';
import { Maintopic } from '@/models/maintopic';
import { normalizeMaintopics } from '@/models/pseudo-maintopics';
import { OnboardingTrackingService } from '../../onboarding-tracking.service';
import { OnboardingStore } from '../../../public/onboarding.store';
import { SubjectSelectionMobileComponent } from './subject-selection-mobile.component';

/** The step that asks for the subjects at school. */
@Component({
  selector: 'app-subject-selection',
  imports: [SubjectSelectionMobileComponent],
  template: `
    <app-subject-selection-mobile
      multiple
      headingTranslationKey="ONBOARDING.SUBJECTS.HEADING"
      placeholderTranslationKey="ONBOARDING.SUBJECTS.SEARCH_PLACEHOLDER"
      (maintopicsSelected)="continue($event)"
    />
  `,
})
export class SubjectSelectionComponent {
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly onboardingTrackingService = inject(OnboardingTrackingService);

  /** The store moves on by itself, once it knows the studysets for these subjects. */
  protected continue(maintopics: readonly Maintopic[]): void {
    // Gets the subjects as the user chose them, before `normalizeMaintopics` prepares them for the
    // store.
    this.onboardingTrackingService.trackSubjectSelection(maintopics);
    this.onboardingStore.patchUserSelection({ maintopics: normalizeMaintopics(maintopics) });
  }
}
