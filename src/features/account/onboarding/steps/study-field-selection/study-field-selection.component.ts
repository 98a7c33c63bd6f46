/*
 * Reuses the searchable subject list without `multiple`, so that a single tap is the answer and no
 * button is needed. The tapped field is tracked and then stored as the user's only subject, after
 * which the store goes on to the next step.
 */
import { Component, inject } from '@angular/core';
import { Maintopic } from '@/models/maintopic';
import { normalizeMaintopics } from '@/models/pseudo-maintopics';
import { OnboardingTrackingService } from '../../onboarding-tracking.service';
import { OnboardingStore } from '../../../public/onboarding.store';
import { SubjectSelectionMobileComponent } from '../subject-selection/subject-selection-mobile.component';

/** The step that asks students for their field of study. */
@Component({
  selector: 'app-study-field-selection',
  imports: [SubjectSelectionMobileComponent],
  template: `
    <app-subject-selection-mobile
      headingTranslationKey="ONBOARDING.STUDY_FIELD.HEADING"
      placeholderTranslationKey="ONBOARDING.STUDY_FIELD.SEARCH_PLACEHOLDER"
      (maintopicsSelected)="continue($event)"
    />
  `,
})
export class StudyFieldSelectionComponent {
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly onboardingTrackingService = inject(OnboardingTrackingService);

  /**
   * Acts on exactly one subject: an empty list or one with two entries is ignored, and the step
   * stays open. The single subject is wrapped in a list again because the store keeps subjects as
   * a list.
   */
  protected continue([maintopic, ...others]: readonly Maintopic[]): void {
    if (!maintopic || others.length) return;
    this.onboardingTrackingService.trackStudyfieldSelection(maintopic);
    this.onboardingStore.patchUserSelectionAndContinue({ maintopics: normalizeMaintopics([maintopic]) });
  }
}
