/*
 * Supplies the base class for time tracking with the feature behind an address and the event
 * properties of the open studyset. Features come from an ordered table of path segments, refined
 * by a second table for flashcards. The constructor keeps the studyset in step with the route and
 * ties tracking to the app's resuming and pausing.
 */
import { Injectable, inject } from '@angular/core';
import { PRIMARY_OUTLET } from '@angular/router';
import { of, switchMap } from 'rxjs';
import { EventProperties } from '@/core/analytics/analytics-event';
import { FeatureTimeTrackingServiceBase } from '@/core/analytics/feature-time-tracking-base.service';
import { TrackedFeature } from '@/core/analytics/tracked-feature';
import { PlatformService } from '@/core/platform/platform.service';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';

/** Segments of an address and their features. The first that occurs in it counts. */
const FEATURES_BY_SEGMENT: readonly (readonly [segment: string, feature: TrackedFeature])[] = [
  ['spaced-repetition', TrackedFeature.spacedRepetition],
  ['flashcards', TrackedFeature.flashcards],
  ['exercise', TrackedFeature.exercises],
  ['textbooks', TrackedFeature.textbooks],
  ['documents', TrackedFeature.document],
  ['summaries', TrackedFeature.summary],
  ['profile', TrackedFeature.profile],
  ['library', TrackedFeature.library],
  ['studyset', TrackedFeature.studysetDetail],
  ['feed', TrackedFeature.feed],
  ['search', TrackedFeature.search],
  ['studyplan', TrackedFeature.studyplan],
  ['get-started', TrackedFeature.signup],
  ['onboarding', TrackedFeature.onboarding],
  ['smart-explain', TrackedFeature.explainAi],
  ['flashcard-search-details', TrackedFeature.flashcardSearchDetails],
];

/** What one does with flashcards, by the last segment of the address. */
const FLASHCARD_FEATURES: Readonly<Record<string, TrackedFeature>> = {
  quiz: TrackedFeature.quiz,
  create: TrackedFeature.flashcardEditor,
  edit: TrackedFeature.flashcardEditor,
};

/**
 * One instance serves the whole app, which is why the subscriptions made in the constructor are
 * never ended.
 */
@Injectable({ providedIn: 'root' })
export class FeatureTimeTrackingService extends FeatureTimeTrackingServiceBase {
  /**
   * Undefined while the route names no studyset.
   */
  private studyset?: Studyset;

  constructor() {
    super();
    const studysetsStoreFacade = inject(StudysetsStoreFacade);
    // switchMap drops the lookup of the former studyset as soon as the id changes, so a late value
    // cannot overwrite the new one. Without an id the field is cleared.
    inject(RouterStoreFacade)
      .studysetIdFromRoute$.pipe(
        switchMap((id) => (id ? studysetsStoreFacade.studysetByIdUnfiltered(id) : of(undefined))),
      )
      .subscribe((studyset) => (this.studyset = studyset));

    const platformService = inject(PlatformService);
    platformService.resumed$().subscribe(() => this.startTracking());
    platformService.paused$().subscribe(() => this.stopTracking());
  }

  protected resolveFeatureFromUrl(url: string): TrackedFeature {
    // Parsing keeps query and fragment out of the segments. The address "/" has no primary outlet,
    // which gives an empty list and so the unknown feature.
    const segments = this.router.parseUrl(url).root.children[PRIMARY_OUTLET]?.segments.map(({ path }) => path) ?? [];
    // The order of the table decides, not that of the address: /studyset/5/flashcards/quiz
    // contains "studyset" first, but "flashcards" stands higher in the table.
    const feature = FEATURES_BY_SEGMENT.find(([segment]) => segments.includes(segment))?.[1] ?? TrackedFeature.unknown;
    // For /studyset/5/flashcards/8/edit the last segment "edit" selects the editor. "learn" has no
    // entry, so that address stays with flashcards.
    return feature === TrackedFeature.flashcards ? (FLASHCARD_FEATURES[segments.at(-1) ?? ''] ?? feature) : feature;
  }

  protected getStudysetEventProps(): EventProperties {
    return getStudysetEventProperties(this.studyset);
  }
}
