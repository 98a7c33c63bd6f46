import { Injectable, NgZone, inject } from '@angular/core';
import { NavController, NavigationOptions } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { Subscription } from 'rxjs';
import { TrackingSourceQueryParam } from '@/core/analytics/tracking-source';
import { TabName } from '@/core/config/routes';
import { NavigationBaseService } from '@/core/navigation/navigation-base.service';
import { Flashcard } from '@/models/flashcard';
import { Studyset } from '@/models/studyset';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { AnalyticsService } from './analytics.service';
import { StudysetDetailTrackingService } from './studyset-detail-tracking.service';

/** Before Ionic closes an overlay (100) or a page (0). */
export const NavigationBackButtonPriority = 101;

const EventOfSelection: Readonly<Partial<Record<StudysetDetailSelection, string>>> = {
  [StudysetDetailSelection.FLASHCARDS]: 'subjects_open_flashcards',
  [StudysetDetailSelection.DOCUMENTS]: 'subjects_open_documents',
  [StudysetDetailSelection.SUMMARIES]: 'subjects_open_summaries',
};

/** What the results of a flashcard search are opened with, one card at a time. */
export interface FlashcardSearchDetailsState {
  readonly flashcard: Flashcard;
  /** Of the card among the results that the search has loaded. */
  readonly flashcardIndex: number;
  readonly searchText: string;
  /** Of the card in the list on the screen. */
  readonly listIndex: number;
}

/**
 * Knows the address of every screen that other areas open. A tracking source says for analytics from where the user
 * comes. The promises tell whether the screen has opened.
 */
@Injectable({ providedIn: 'root' })
export class NavigationService extends NavigationBaseService {
  private readonly navController = inject(NavController);
  private readonly platform = inject(Platform);
  private readonly zone = inject(NgZone);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly studysetDetailTrackingService = inject(StudysetDetailTrackingService);

  goToTab(tab: TabName, options?: NavigationOptions): Promise<boolean> {
    return this.zone.run(() => this.navController.navigateRoot(`/tabs/${tab}`, options));
  }
  navigateToLibrary(): Promise<boolean> {
    return this.goToTab(TabName.LIBRARY);
  }
  navigateToSearch(options?: NavigationOptions): Promise<boolean> {
    return this.goToTab(TabName.SEARCH, options);
  }
  navigateToFlashcardSearchDetails(state: FlashcardSearchDetailsState): Promise<boolean> {
    return this.forward('/flashcard-search-details', { state });
  }
  navigateToSmartExplain(): Promise<boolean> {
    return this.forward('/smart-explain');
  }
  navigateToProfile(): Promise<boolean> {
    return this.forward('/profile');
  }

  /** One page, or to the page of a studyset, whatever lies between. */
  async goBack({ toStudyset }: { readonly toStudyset?: Pick<Studyset, 'id'> } = {}): Promise<boolean> {
    if (toStudyset) return this.navigateBackToStudyset(toStudyset.id);
    // A page that a link has opened has none below it
    return (await this.zone.run(() => this.navController.pop())) || this.navigateToLibrary();
  }

  navigateBackToStudyset(id: number, trackingSource?: string, selection?: StudysetDetailSelection): Promise<boolean> {
    this.studysetDetailTrackingService.setCurrentTrackingSource(trackingSource);
    const options = selection && { queryParams: { selection } };
    return this.zone.run(() => this.navController.navigateBack(`studyset/${id}`, options));
  }
  /** For a page that cannot do without the studyset's own: it goes, so that it begins anew when it is opened from there. */
  replaceByStudyset(id: number): Promise<boolean> {
    this.studysetDetailTrackingService.setCurrentTrackingSource('from_error');
    return this.zone.run(() => this.navController.navigateBack(`studyset/${id}`, { replaceUrl: true }));
  }
  navigateForwardToStudyset(
    id: number,
    trackingSource?: string,
    selection: StudysetDetailSelection = StudysetDetailSelection.ALL,
  ): Promise<boolean> {
    const action = EventOfSelection[selection];
    if (action) this.analyticsService.trackEvent({ action });
    this.studysetDetailTrackingService.setCurrentTrackingSource(trackingSource);
    return this.forward(`studyset/${id}`, { queryParams: { selection } });
  }
  /** No page answers there yet. */
  navigateToStudysetDetailSelection(id: number, trackingSource?: string): Promise<boolean> {
    this.studysetDetailTrackingService.setCurrentTrackingSource(trackingSource);
    return this.forward(`studyset/${id}/subtopics`);
  }

  /** With `root` the way back leads to the library. */
  async navigateToCreateStudyset({
    root,
    trackingSource,
  }: { readonly root?: boolean; readonly trackingSource?: string } = {}): Promise<boolean> {
    if (root) await this.navigateToLibrary();
    return this.forward('studyset/create', cameFrom(trackingSource));
  }
  /** Leave the second argument out rather than pass false: the page only looks whether the address names it. */
  navigateToEditStudyset(id: number, shouldReturnToStudyset?: boolean): Promise<boolean> {
    const options = shouldReturnToStudyset === undefined ? undefined : { queryParams: { shouldReturnToStudyset } };
    return this.forward(`studyset/${id}/edit`, options);
  }
  navigateToStudysetExercise(id: number, exerciseId: number, extras?: NavigationOptions): Promise<boolean> {
    return this.forward(`studyset/${id}/exercise/${exerciseId}`, extras);
  }
  navigateToDocumentViewer(id: number, documentId: number): Promise<boolean> {
    return this.forward(`studyset/${id}/documents/${documentId}`);
  }
  navigateToSummary(id: number, summaryId: number): Promise<boolean> {
    return this.forward(`studyset/${id}/summaries/${summaryId}`);
  }

  navigateToCreateFlashcard(id: number, source?: string): Promise<boolean> {
    return this.forward(`studyset/${id}/flashcards/create`, source ? { queryParams: { source } } : undefined);
  }
  navigateToEditFlashcard(id: number, flashcardId: number): Promise<boolean> {
    return this.forward(`studyset/${id}/flashcards/edit/${flashcardId}`);
  }
  /** Starts with the flashcard, if one is given. */
  navigateToLearnFlashcards(
    id: number,
    { flashcardId, trackingSource }: { readonly flashcardId?: number; readonly trackingSource: string },
  ): Promise<boolean> {
    const start = flashcardId ? `/${flashcardId}` : '';
    return this.forward(`studyset/${id}/flashcards/learn${start}`, cameFrom(trackingSource));
  }
  navigateToLearnSpacedRepetition(id: number, trackingSource: string): Promise<boolean> {
    return this.forward(`studyset/${id}/flashcards/learn/spaced-repetition`, cameFrom(trackingSource));
  }
  navigateToReviewSpacedRepetition(id: number, trackingSource?: string): Promise<boolean> {
    return this.forward(`studyset/${id}/flashcards/review/spaced-repetition`, cameFrom(trackingSource));
  }
  navigateToFlashcardQuiz(id: number, trackingSource: string): Promise<boolean> {
    return this.forward(`studyset/${id}/flashcards/quiz`, cameFrom(trackingSource));
  }
  /** No page answers there yet. */
  navigateToSmartExam(id: number): Promise<boolean> {
    return this.forward(`studyset/${id}/flashcards/smart-exam`);
  }

  navigateToTextbook(textbookId: number): Promise<boolean> {
    return this.forward(`textbooks/${textbookId}`);
  }
  navigateToTextbookChapterExercises(textbookId: number, chapterId: number): Promise<boolean> {
    return this.forward(`textbooks/${textbookId}/chapters/${chapterId}`);
  }
  navigateToTextbookChapterExercise(
    textbookId: number,
    chapterId: number,
    exerciseId: number,
    extras?: NavigationOptions,
  ): Promise<boolean> {
    return this.forward(`textbooks/${textbookId}/chapters/${chapterId}/exercises/${exerciseId}`, extras);
  }

  /** The phone's back button goes on to do what it does. The caller ends the subscription. */
  subscribeToBackButtonEvent(handler: () => void): Subscription {
    return this.platform.backButton.subscribeWithPriority(NavigationBackButtonPriority, (passOn) => {
      handler();
      passOn();
    });
  }

  private forward(path: string, options?: NavigationOptions): Promise<boolean> {
    return this.zone.run(() => this.navController.navigateForward(path, options));
  }
}

/** An absent source must not reach the address, where it would become the text "undefined". */
function cameFrom(trackingSource: string | undefined): NavigationOptions | undefined {
  return trackingSource ? { queryParams: { [TrackingSourceQueryParam]: trackingSource } } : undefined;
}
