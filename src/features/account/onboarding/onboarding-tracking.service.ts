/*
 * Turns a chosen list of subjects, a field of study or a university into one analytics event each,
 * so that steps asking the same question report it under the same property names. Nothing is
 * stored or returned: the payload is built from the argument and handed on.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '@/session/analytics.service';
import { Maintopic, getMaintopicEventName } from '@/models/maintopic';
import { University } from '@/models/university';

/** Reports the answers that several steps give in the same form. */
@Injectable({ providedIn: 'root' })
export class OnboardingTrackingService {
  private readonly analyticsService = inject(AnalyticsService);

  /**
   * Both arrays keep the order of the selection, so the same index means the same subject. Unlike
   * the two methods below, the ids are sent as they are, without knownId.
   */
  trackSubjectSelection(maintopics: readonly Maintopic[]): void {
    this.analyticsService.trackEvent({
      action: 'onboarding_select_subjects',
      properties: {
        subjectIds: maintopics.map(({ id }) => id),
        subjectNames: maintopics.map(getMaintopicEventName),
      },
    });
  }
  trackStudyfieldSelection(maintopic: Maintopic): void {
    this.analyticsService.trackEvent({
      action: 'onboarding_select_studyfield',
      properties: { studyfieldId: knownId(maintopic), studyfieldName: getMaintopicEventName(maintopic) },
    });
  }
  trackUniversitySelection(university: University): void {
    this.analyticsService.trackEvent({
      action: 'onboarding_select_university',
      properties: { university: knownId(university), name: university.name },
    });
  }
}

/** Not of an entry that stands for "something else". */
function knownId({ id }: { readonly id: number }): number | undefined {
  // Real entries have positive ids: 12 stays 12, while 0 and -1 become undefined, and the name
  // alone tells what was chosen.
  return id > 0 ? id : undefined;
}
