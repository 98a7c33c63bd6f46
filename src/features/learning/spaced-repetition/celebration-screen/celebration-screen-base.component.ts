/*
 * Holds the state and the ways out that the concrete celebration screens share. Inputs bring in
 * the finished session, computed signals turn it into figures, and the fields that a subclass
 * overrides decide on texts, image and next action. Both ways out lead through close, which passes
 * the chosen action or nothing to the modal service. The flags isOpen and goesOn make sure that
 * the first choice counts and that leaving without a next session is tracked when the component is
 * destroyed.
 */
import { DestroyRef, Directive, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { formatDurationShort } from '@/core/util/dates';
import { FeedbackModalBaseService } from '@/features/guidance/public/feedback-modal.service';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { CelebrationAction } from '../../public/learning.types';
import { FlashcardsAnalyticsService } from '../../public/session/flashcards-analytics.service';
import { SpacedRepetitionUtilService } from '../../public/spaced-repetition-util.service';
import { CelebrationScreenButtonsComponent } from './celebration-screen-buttons.component';
import { CelebrationScreenStatsComponent } from './celebration-screen-stats.component';
import { CelebrationScreenTemplateComponent } from './celebration-screen-template.component';

/**
 * The concrete screens share one HTML template, so what that template uses is listed here once for
 * all of them.
 */
export const CelebrationScreenParts = [
  CelebrationScreenButtonsComponent,
  CelebrationScreenStatsComponent,
  CelebrationScreenTemplateComponent,
  TranslatePipe,
] as const;

/** What all celebrations know and do. Each closes with the action that the learner goes on with, or with none. */
@Directive()
export abstract class CelebrationScreenBaseComponent {
  /**
   * While it is undefined, flashcardCount is 0 and goOn throws.
   */
  readonly studyset = input<Studyset>();
  /** In whole seconds. */
  readonly totalFlashcardTime = input(0);
  readonly flashcardsLearnedInThisSessionCount = input(0);
  readonly updateErrorCount = input(0);

  /**
   * Subclass fields get their values after the constructor of this class has run, so nothing may
   * read them during construction.
   */
  protected abstract readonly headingKey: string;
  protected abstract readonly imageSrc: string;
  /** For analytics: from where the next session starts. */
  protected abstract readonly source: string;
  protected readonly nextAction: CelebrationAction = CelebrationAction.LEARN;
  protected readonly actionKey: string = 'CELEBRATION_SCREEN.LEARN_MORE';
  protected readonly showsProgressNumber: boolean = false;
  /**
   * A signal, not a plain boolean, so that a subclass can derive it from the studyset.
   */
  protected readonly hasMoreConfetti = computed(() => false);

  private readonly platformModalService = inject(PlatformModalService);
  private readonly feedbackModalService = inject(FeedbackModalBaseService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly flashcardsAnalyticsService = inject(FlashcardsAnalyticsService);
  private readonly spacedRepetitionUtilService = inject(SpacedRepetitionUtilService);

  protected readonly flashcardCount = computed(() => {
    const studyset = this.studyset();
    return studyset ? SpacedRepetitionUtilService.getFlashcardCount(studyset) : 0;
  });
  protected readonly learnedCount = computed(() =>
    SpacedRepetitionUtilService.getAllLearnedFlashcardsCount(this.studyset()),
  );
  /**
   * The count arrives asynchronously, so it reads 0 at first. When the studyset changes, switchMap
   * drops a count still under way for the former one.
   */
  protected readonly flashcardsToLearnCount = toSignal(
    toObservable(this.studyset).pipe(
      switchMap((studyset) => this.spacedRepetitionUtilService.getFlashcardsToLearnCount(studyset)),
    ),
    { initialValue: 0 },
  );
  protected readonly totalTime = computed(() => formatDurationShort(this.totalFlashcardTime()));
  /** Until the learner has chosen. */
  private isOpen = true;
  /**
   * Set only by goOn, and read when the component is destroyed.
   */
  private goesOn = false;

  /**
   * Tracking on destruction covers finish as well as a modal that goes away without any button.
   * After goOn it stays silent, as that reports the start of a session instead.
   */
  constructor() {
    inject(DestroyRef).onDestroy(() => {
      if (this.goesOn) return;
      this.analyticsService.trackEvent({
        action: 'popup_interact',
        properties: {
          action: 'done',
          popupName: 'spaced_repetition_celebration_screen',
          popupSize: 'full_screen',
          popupType: 'summarizer',
        },
      });
    });
  }

  /**
   * The flag goesOn has to be set before closing, or the destruction would be tracked as done,
   * too. A second click finds isOpen false and neither dismisses nor tracks again.
   */
  protected goOn(): void {
    const { source, nextAction: action } = this;
    const studyset = this.studyset();
    if (!studyset) throw new Error('No studyset');
    if (!this.isOpen) return;
    this.goesOn = true;
    this.close({ action });
    this.flashcardsAnalyticsService.trackSpacedRepetitionStartEvent(studyset, { source, mode: action });
  }
  protected finish(): void {
    if (this.isOpen) this.close();
  }
  /**
   * Leaves isOpen as it is, so the learner can still choose afterwards.
   */
  protected giveFeedback(): void {
    void this.feedbackModalService.showFeedbackModal({
      subject: '[SR Feedback]',
      eventSource: 'spaced-repetition',
    });
  }

  /**
   * Without a result, CelebrationScreenModalService finds no action and leaves for the studyset's
   * page; with one, it emits that action.
   */
  private close(result?: { readonly action: CelebrationAction }): void {
    this.isOpen = false;
    void this.platformModalService.dismiss(result);
  }
}
