import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { asapScheduler, map, observeOn } from 'rxjs';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { TrackingSourceQueryParam } from '@/core/analytics/tracking-source';
import { AdRewardModalService } from '../ad-rewards/ad-reward-modal.service';

/** By the `mode` in the data of a route. */
const Occasions: Readonly<Record<string, { readonly mode: string; readonly feature: TrackedFeature }>> = {
  practice: { mode: 'flashcards_practice', feature: TrackedFeature.flashcards },
  quiz: { mode: 'quiz', feature: TrackedFeature.quiz },
  learn: { mode: 'spaced_repetition_learn', feature: TrackedFeature.spacedRepetition },
  review: { mode: 'spaced_repetition_review', feature: TrackedFeature.spacedRepetition },
};
/** Older names of where the user came from. */
const Sources: Readonly<Record<string, string>> = {
  subject_dashboard_progress: 'studyset_dashboard_progress',
  separate_flashcards_list: 'studyset_flashcards_list',
};

/** Before a session the user may be offered a while without advertisements. Lets everybody through in the end. */
export const adRewardGuard: CanActivateFn = ({ data, queryParamMap }) => {
  const occasion = Occasions[data['mode']];
  if (!occasion) throw new Error(`Unknown mode: ${data['mode']}`);
  // Who opens the app at this address begins on the studyset's page, and there is nothing on screen yet
  if (!inject(Router).navigated) return true;
  const source = queryParamMap.get(TrackingSourceQueryParam) ?? undefined;
  return inject(AdRewardModalService)
    .openModalIfApplicable({ ...occasion, source: source && (Sources[source] ?? source) })
    .pipe(
      // A page that is built while the root store tells of a change cannot read the stores that it creates
      observeOn(asapScheduler),
      map(() => true),
    );
};
