/*
 * Keeps the state of one poll: the question, the chosen answer and the thanks after it. The
 * language of the user starts each fetch, and the first question of the first poll goes into
 * `pollData`. A tap sets `selectedOptionId`, posts the answer and, on success, swaps the question
 * for the thanks until `THANKS_MS` have passed. Both streams log their failures and end with the
 * component that provides the store.
 */
import { DestroyRef, Injectable, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, distinctUntilChanged, finalize, map, of, switchMap, tap, timer } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AnalyticsService } from '@/session/analytics.service';
import { FeedPollsService, PollAnswerOption, PollQuestion } from './feed-polls.service';

const THANKS_MS = 3000;

/** One question at a time, in the language of the user. The next one comes with the next feed. */
@Injectable()
export class FeedPreferencePollStore {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly feedPollsService = inject(FeedPollsService);
  private readonly loggerService = inject(LoggerService);
  private readonly destroyRef = inject(DestroyRef);

  readonly pollData = signal<PollQuestion | undefined>(undefined);
  /** The one whose answer is on its way. */
  readonly selectedOptionId = signal<number | undefined>(undefined);
  readonly showThanksMessage = signal(false);

  constructor() {
    // Other changes to the user fetch nothing, and a new language drops a fetch that is still
    // running. `catchError` sits inside `switchMap`, so a failed fetch gives an empty list and the
    // next language is still served; further out, it would end the whole stream. An empty list
    // leaves `pollData` undefined.
    inject(UserStoreFacade)
      .user$.pipe(
        map(({ language }) => language),
        distinctUntilChanged(),
        switchMap(() =>
          this.feedPollsService.getPolls().pipe(
            catchError((error: unknown) => {
              this.loggerService.error('Error while fetching polls:', error);
              return of([]);
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(([poll]) => this.pollData.set(poll?.pollQuestions[0]));
  }

  submitSelectedOption(questionId: number, { id, answer }: PollAnswerOption): void {
    this.selectedOptionId.set(id);
    // `finalize` runs after the three seconds, on an error and on destruction alike, so the choice
    // is cleared in each case. A tap comes outside an injection context, hence the explicit
    // `destroyRef`.
    this.feedPollsService
      .submitPollAnswer(questionId, id)
      .pipe(
        tap(() => {
          this.track('feed_poll_answered', { pollId: questionId, answer });
          this.showThanksMessage.set(true);
          this.pollData.set(undefined);
        }),
        switchMap(() => timer(THANKS_MS)),
        // Without an answer the question stays, to be answered again
        finalize(() => this.selectedOptionId.set(undefined)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        // The single value of the timer, 3000 ms after the answer. Unless a new question has come
        // meanwhile, the whole poll now disappears.
        next: () => this.showThanksMessage.set(false),
        error: (error: Error) => {
          this.loggerService.error('Error while submitting response:', error);
          this.track('feed_poll_answered_error', { pollId: questionId, answer, error: error.message });
        },
      });
  }

  private track(action: string, properties: Readonly<Record<string, unknown>>): void {
    this.analyticsService.trackEvent({ action, properties });
  }
}
