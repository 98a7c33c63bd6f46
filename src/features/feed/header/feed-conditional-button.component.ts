/*
 * Shows a single button for the action the server suggests and carries it out on a tap. The action
 * from the input passes through a linked signal that ignores unknown types; title, icon, subtitle
 * and count are derived from it. A tap leads to creating a studyset, to creating flashcards, or to
 * a studyset's page followed by a spaced repetition session. A flag blocks further taps meanwhile,
 * and errors end in an alert.
 */
import { Component, computed, inject, injectAsync, input, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { firstValueFrom } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { FeedConditionalAction, FeedConditionalActionType } from '@/models/feed';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { UtilsService } from '@/ui/overlays/utils.service';

const TRACKING_SOURCE = 'feed_conditional_button';

interface ActionEntry {
  readonly titleTranslationKey: string;
  /**
   * Without it no line is shown below the button. The text receives the studyset's name.
   */
  readonly subtitleTranslationKey?: string;
  readonly actionIcon: string;
  readonly showIconAfterText?: boolean;
  /** What it does in spaced repetition. */
  readonly mode?: 'start' | 'learn' | 'review';
}

/**
 * Serves the types and the running app: the compiler demands an entry for each known type, and
 * action looks here whether a type from the server is known.
 */
const Entries: Readonly<Record<FeedConditionalActionType, ActionEntry>> = {
  [FeedConditionalActionType.CREATE_STUDYSET]: {
    titleTranslationKey: 'FEED.ACTION_CREATE_STUDYSET',
    actionIcon: 'app-icon-add',
  },
  [FeedConditionalActionType.CREATE_FLASHCARDS]: {
    titleTranslationKey: 'FEED.ACTION_CREATE_FLASHCARDS',
    subtitleTranslationKey: 'FEED.FOR_STUDYSET',
    actionIcon: 'app-icon-add',
  },
  [FeedConditionalActionType.SPACED_REPETITION_START]: {
    titleTranslationKey: 'FLASHCARD_DASHBOARD.LEARN_FLASHCARDS',
    subtitleTranslationKey: 'FEED.IN_STUDYSET',
    actionIcon: 'app-icon-spaced-repetition',
    mode: 'start',
  },
  [FeedConditionalActionType.SPACED_REPETITION_LEARN]: {
    titleTranslationKey: 'FLASHCARD_DASHBOARD.LEARN',
    subtitleTranslationKey: 'FEED.IN_STUDYSET',
    actionIcon: 'app-icon-flashcards',
    showIconAfterText: true,
    mode: 'learn',
  },
  [FeedConditionalActionType.SPACED_REPETITION_REVIEW]: {
    titleTranslationKey: 'FLASHCARD_DASHBOARD.REVIEW',
    subtitleTranslationKey: 'FEED.IN_STUDYSET',
    actionIcon: 'app-icon-flashcards',
    showIconAfterText: true,
    mode: 'review',
  },
};

/** The one thing to do next. */
@Component({
  selector: 'app-feed-conditional-button',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    @if (entry(); as entry) {
      <button
        class="contrast-button"
        data-cy="feed-conditional-button"
        size="lg"
        type="button"
        uiButton
        (click)="onActionClick()"
      >
        @if (!entry.showIconAfterText) {
          <i aria-hidden="true" [class]="entry.actionIcon"></i>
        }
        {{ entry.titleTranslationKey | translate: { count: titleCount() } }}
        @if (entry.showIconAfterText) {
          <i aria-hidden="true" [class]="entry.actionIcon"></i>
        }
      </button>
      @if (entry.subtitleTranslationKey; as subtitle) {
        <p class="two-liner">{{ subtitle | translate: { studysetName: data()?.studysetName } }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--spacer-sm);
      text-align: center;
    }
    i {
      font-size: var(--icon-size-md);
    }
    p {
      font-size: var(--font-size-body-small);
      opacity: 0.85;
    }
  `,
})
export class FeedConditionalButtonComponent {
  readonly feedConditionalAction = input.required<FeedConditionalAction>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly navigationService = inject(NavigationService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly utilsService = inject(UtilsService);
  /**
   * The import runs when a spaced repetition action is opened, not when the button is shown.
   */
  private readonly getSpacedRepetitionService = injectAsync(() =>
    import('@/features/learning/public/spaced-repetition.service').then((m) => m.SpacedRepetitionService),
  );
  private readonly user = toSignal(inject(UserStoreFacade).user$);
  /**
   * A plain field is enough, as the template does not show it.
   */
  private isOpening = false;

  /** The last one that this version of the app knows. */
  private readonly action = linkedSignal<FeedConditionalAction, FeedConditionalAction | undefined>({
    source: this.feedConditionalAction,
    // An unknown type after CREATE_STUDYSET leaves that one in place. If the very first is
    // unknown, the value is undefined, entry too, and nothing is rendered.
    computation: (action, previous) => (action.action in Entries ? action : previous?.value),
  });
  protected readonly data = computed(() => this.action()?.data);
  protected readonly entry = computed(() => {
    const action = this.action();
    return action && Entries[action.action];
  });
  /**
   * For learning, the count is capped by the user's chunk size: 50 cards with a size of 20 show
   * 20. Until the user is loaded there is no cap, and a missing count becomes 0. Other actions
   * show the count as it came.
   */
  protected readonly titleCount = computed(() => {
    const count = this.data()?.count;
    if (this.action()?.action !== FeedConditionalActionType.SPACED_REPETITION_LEARN) return count;
    // A session brings no more new cards
    return Math.min(count ?? 0, this.user()?.settings.spacedRepetitionChunkSize ?? Infinity);
  });

  protected async onActionClick(): Promise<void> {
    if (this.isOpening) return;
    // Set before the first await, so a second tap in the meantime returns at once and does not
    // navigate twice.
    this.isOpening = true;
    try {
      await this.openAction();
    } catch (error) {
      this.utilsService.alertAboutError(error);
    } finally {
      // Also after an error, or the button would stay dead until the component is created anew.
      this.isOpening = false;
    }
  }

  private async openAction(): Promise<unknown> {
    // Both are read before anything is awaited, so an action that arrives during the opening does
    // not mix with the one tapped.
    const [entry, studysetId] = [this.entry(), this.data()?.studysetId];
    // Has to come before the check of the id, since this action needs no studyset.
    if (this.action()?.action === FeedConditionalActionType.CREATE_STUDYSET)
      return this.navigationService.navigateToCreateStudyset({ trackingSource: TRACKING_SOURCE });
    // The remaining actions work on a studyset; without an id the tap does nothing.
    if (!studysetId) return undefined;
    // An entry with a mode is one of the three spaced repetition actions. The only one left
    // without is CREATE_FLASHCARDS.
    return entry?.mode ? this.openSpacedRepetition(entry.mode, studysetId) : this.createFlashcards(studysetId);
  }

  /**
   * Loading the service and opening the page run side by side to save time, but the session starts
   * only when both are through. If either fails, the error reaches onActionClick.
   */
  private async openSpacedRepetition(mode: 'start' | 'learn' | 'review', studysetId: number): Promise<void> {
    // Its page keeps the cards for the session, is where the session leads back to, and says so if it cannot be had
    const [service, isOpen] = await Promise.all([
      this.getSpacedRepetitionService(),
      this.navigationService.navigateForwardToStudyset(studysetId, TRACKING_SOURCE),
    ]);
    // No session without its page, for instance when the navigation was refused.
    if (!isOpen) return;
    const studyset = await firstValueFrom(this.studysetsStoreFacade.studysetById(studysetId));
    // Awaited so that the button stays blocked until the session action has given its first
    // result, and so that its errors reach the alert.
    await firstValueOrNull(service.performSpacedRepetitionAction(mode, studyset, TRACKING_SOURCE));
  }

  /**
   * The event is sent before navigating. It describes the studyset as it was before new cards are
   * added.
   */
  private async createFlashcards(studysetId: number): Promise<void> {
    // May yield undefined, in which case the event goes out without count and age. The navigation
    // needs the id alone.
    const studyset = await firstValueFrom(this.studysetsStoreFacade.studysetByIdUnfiltered(studysetId));
    this.analyticsService.trackEvent({
      action: 'flashcards_create_open',
      properties: {
        // Unknown to the phone when the studyset was used elsewhere, which is no reason to wait
        number_of_flashcards_in_set: studyset?.flashcardCount,
        age_of_set: studyset?.created,
        source: TRACKING_SOURCE,
        study_set_id: studysetId,
      },
    });
    await this.navigationService.navigateToCreateFlashcard(studysetId, TRACKING_SOURCE);
  }
}
