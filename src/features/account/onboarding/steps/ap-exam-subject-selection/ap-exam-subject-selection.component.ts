/*
 * Lets a pupil pick several AP subjects and merges them with the exam subjects already in the
 * selection. The embedded list gets the exam id and emits the picked subjects; these are reported
 * first, then combined with the stored ones and passed to the store.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AnalyticsService } from '@/session/analytics.service';
import { ExamId } from '@/models/exam';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { isPseudoMaintopic } from '@/models/pseudo-maintopics';
import { OnboardingStore } from '../../../public/onboarding.store';
import { SubjectSelectionMobileComponent } from '../subject-selection/subject-selection-mobile.component';

/** The step that asks in which subjects a pupil takes the AP exam. */
@Component({
  selector: 'app-ap-ap-exam-subject-selection',
  imports: [SubjectSelectionMobileComponent],
  template: `
    <app-subject-selection-mobile
      multiple
      headingTranslationKey="ONBOARDING.AP_EXAM_SUBJECTS.HEADING"
      placeholderTranslationKey="ONBOARDING.AP_EXAM_SUBJECTS.SEARCH_PLACEHOLDER"
      [examId]="examId"
      (maintopicsSelected)="continue($event)"
    />
  `,
})
export class ApExamSubjectSelectionComponent {
  protected readonly examId = ExamId.AP;
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);
  /**
   * The selection has to emit at once on subscription, otherwise toSignal throws while the
   * component is being created. In return the signal never holds undefined, and the filter below
   * needs no check.
   */
  private readonly userSelection = toSignal(this.onboardingStore.userSelection$, { requireSync: true });

  protected continue(maintopics: readonly Maintopic[]): void {
    this.analyticsService.trackEvent({
      action: 'onboarding_select_ap_subjects',
      properties: {
        examMaintopicIds: maintopics.map(({ id }) => id),
        examMaintopicNames: maintopics.map(getMaintopicEventName),
      },
    });
    // An earlier choice in this step goes; the subjects of other exams stay
    const others = this.userSelection().examMaintopics.filter(
      (maintopic) => maintopic.examId !== this.examId && !isPseudoMaintopic(maintopic),
    );
    // With A of another exam and B of AP stored, choosing C gives [A, C], and choosing nothing
    // gives [A]. A stored pseudo subject is dropped whatever its exam, and is back only if it is
    // part of the new choice.
    this.onboardingStore.patchUserSelectionAndContinue({ examMaintopics: [...others, ...maintopics] });
  }
}
