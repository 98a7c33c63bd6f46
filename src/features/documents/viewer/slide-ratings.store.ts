/*
 * Joins the slides of the document, the user's ratings and the rating filter into what the viewer
 * displays: which pages are shown and the colour of their frames. Two effects push these results
 * to the viewer whenever their signals change. A new rating changes the local map at once and is
 * handed to the changes service to be saved, while a new filter is saved with the user's settings.
 * Page numbers start at 1 and slide indexes at 0, so the code converts between them in several
 * places.
 */
import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { take } from 'rxjs';
import { UserService } from '@/data/api/user/user.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import {
  DeferredTutorialAction,
  DeferredTutorialBaseService,
} from '@/features/guidance/public/deferred-tutorial.service';
import { FeedbackState, FeedbackStateColorVariables } from '@/models/feedback-state';
import { FeedbackStateFilter, FeedbackStateFilterConverter } from '@/models/feedback-state-filter';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { DocumentChangesService } from '../changes/document-changes.service';
import { DocumentViewerStore } from './document-viewer.store';
import { FeedbackStatesSelectionService } from './feedback-states-selection.service';

const defaultSlidesFilter: FeedbackStateFilter = {
  [FeedbackState.BAD]: true,
  [FeedbackState.MEDIUM]: true,
  [FeedbackState.GOOD]: true,
  [FeedbackState.HIDDEN]: false,
  [FeedbackState.UNRATED]: true,
};

/** How well the user knows each page, and which of them they want to see. */
@Injectable()
export class SlideRatingsStore {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly deferredTutorialService = inject(DeferredTutorialBaseService);
  private readonly documentChangesService = inject(DocumentChangesService);
  private readonly documentViewerStore = inject(DocumentViewerStore);
  private readonly feedbackStatesSelectionService = inject(FeedbackStatesSelectionService);
  private readonly userService = inject(UserService);

  private readonly viewer = this.documentViewerStore.viewer;
  /**
   * Starts from the states in the slides and is built anew when the slides change, which replaces
   * local edits by what the slides then say.
   */
  private readonly ratings = linkedSignal(() => new Map(this.documentViewerStore.slides().map((s) => [s.id, s.state])));
  /** Belongs to the user, whatever the document. */
  private readonly filter = signal(defaultSlidesFilter);
  readonly isFilterActive = signal(false);

  private readonly currentSlide = computed(() => {
    const viewer = this.viewer();
    // Page 1 is slides[0]. A page beyond the known slides gives undefined, and then there is
    // nothing to rate.
    return viewer && this.documentViewerStore.slides()[viewer.currentPage() - 1];
  });
  readonly currentFeedbackState = computed(() => {
    const slide = this.currentSlide();
    return slide && this.ratings().get(slide.id);
  });

  /** A page stays in view when it is rated. One that the server does not know yet counts as shown. */
  private readonly shownPages = computed(() => {
    const [slides, filter] = [this.documentViewerStore.slides(), this.filter()];
    // Read untracked so that a rating does not recompute the list. With BAD hidden, a page that is
    // rated BAD stays until the slides, the filter or the page count change.
    const ratings = untracked(this.ratings);
    // Counts the pages of the viewer, not the slides. With 3 pages and slides known for the first
    // 2, page 3 has no slide and passes the filter below.
    const pages = Array.from({ length: this.viewer()?.pageCount ?? 0 }, (_, i) => i + 1);
    return pages.filter((page) => {
      const slide = slides[page - 1];
      return !slide || filter[ratings.get(slide.id) ?? slide.state];
    });
  });
  readonly noSlidesToShow = computed(() => !!this.viewer() && !this.shownPages().length);

  constructor() {
    // Takes the first user value alone, so later updates of the user do not overwrite a filter
    // chosen here. Without a stored filter the default stays.
    inject(UserStoreFacade)
      .user$.pipe(take(1))
      .subscribe(({ settings }) => {
        if (settings.slidesFilter) this.filter.set(FeedbackStateFilterConverter.fromArray(settings.slidesFilter));
      });
    effect(() => {
      const [viewer, pages] = [this.viewer(), this.shownPages()];
      // An empty list is not passed on: the viewer keeps the pages it had, and noSlidesToShow
      // tells the template about the case.
      if (viewer && pages.length) untracked(() => viewer.showOnlyPages(pages));
    });
    // Reads the ratings as a dependency, unlike shownPages, so a frame changes colour as soon as
    // its page is rated.
    effect(() => this.viewer()?.setPageFrames(this.getFrames()));
  }

  setCurrentFeedback(state: FeedbackState): void {
    const slide = this.currentSlide();
    if (!slide) return;
    // Choosing the present rating again saves nothing, though the click is still counted.
    if (state !== this.currentFeedbackState()) {
      // A new Map is needed, since a signal compares by identity and would not notify anyone about
      // a changed old one.
      this.ratings.update((ratings) => new Map(ratings).set(slide.id, state));
      this.documentChangesService.save({
        ...this.documentViewerStore.address,
        kind: 'rating',
        slideId: slide.id,
        state,
      });
    }
    this.analyticsService.trackEvent({ action: 'slides_click_feedback_button' });
  }

  async openFilterDialog(): Promise<void> {
    this.analyticsService.trackEvent({ action: 'slides_open_filter' });
    this.isFilterActive.set(true);
    try {
      // Undefined means closed without applying, and the filter stays. The finally block runs in
      // that case too, and also if the sheet fails to open.
      const filter = await this.feedbackStatesSelectionService.showModal(this.filter(), defaultSlidesFilter);
      if (filter) this.changeFilter(filter);
    } finally {
      this.isFilterActive.set(false);
      this.deferredTutorialService.onActionExecuted(DeferredTutorialAction.RATE_SLIDES);
    }
  }
  onResetFilter(): void {
    this.changeFilter(defaultSlidesFilter);
  }

  /**
   * Both the dialog and the reset end here. The copy matters most for the reset: setting the same
   * default object twice would be no change to the signal, and pages rated since then would not be
   * filtered again.
   */
  private changeFilter(filter: FeedbackStateFilter): void {
    this.userService.updateUser(
      new UserUpdateBuilder().userSetting('slidesFilter', FeedbackStateFilterConverter.toArray(filter)),
    );
    // Another record: what was rated meanwhile counts from now on
    this.filter.set({ ...filter });
    this.analyticsService.trackEvent({ action: 'slides_change_filter' });
  }

  private getFrames(): ReadonlyMap<number, string> {
    const frames = new Map<number, string>();
    for (const [i, { id, state }] of this.documentViewerStore.slides().entries()) {
      // The local rating wins over the state in the slide. A state without a colour variable gets
      // no entry, so its page has no frame.
      const variable = FeedbackStateColorVariables[this.ratings().get(id) ?? state];
      if (variable) frames.set(i + 1, `var(${variable})`);
    }
    return frames;
  }
}
