/*
 * Posts survey answers and the news that a user is done with the NPS survey, and keeps both in
 * local storage until the server has taken or refused them. submit() and completeNpsSurvey() go
 * through send(), which stores a submission before it posts it; a connection or a newly available
 * user triggers another try for what is left. The list in memory and the stored one change
 * together in keep(), and the set of submissions underway prevents sending one twice at a time.
 * Submissions are told apart by object identity.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { combineLatest, distinctUntilChanged, filter, firstValueFrom, map } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { AuthStore } from '@/core/auth/auth.store';
import { SurveyStepResponse } from '@/core/bus/survey';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { UserFeatureGroup } from '@/models/user-group';

interface Submission {
  readonly userId: number | undefined;
  /** Without them the user only has done with the NPS survey. */
  readonly answers?: { readonly survey_id: string; readonly survey_responses: readonly SurveyStepResponse[] };
}

/** Sends answers to surveys. What the server does not hear is kept, also when the app is closed, and sent later. */
@Injectable({ providedIn: 'root' })
export class SurveySubmissionService {
  private readonly authStore = inject(AuthStore);
  private readonly baseService = inject(BaseService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly npsSurveyId = inject(EnvironmentBase).NPS_SURVEY_ID;

  /**
   * Has to stand below browserStorageService, because fields are initialised in order and
   * getKept() reads from it.
   */
  private unsent = this.getKept();
  /**
   * Lives in memory only, so after a restart nothing kept counts as underway and all of it can be
   * sent.
   */
  private readonly underway = new Set<Submission>();
  private draft?: Submission;

  constructor() {
    const isConnected$ = inject(AppStoreFacade).connectionInfo$.pipe(
      map(({ isConnected }) => isConnected),
      distinctUntilChanged(),
    );
    combineLatest([isConnected$, this.userStoreFacade.userAvailable$])
      .pipe(filter(([isConnected]) => isConnected))
      .subscribe(() => this.sendAgain());
  }

  /** Whether the user has answered, or does not want to, and the server does not know. */
  hasUnsent(): boolean {
    // A kept draft counts as well.
    return this.unsent.some((submission) => this.isOwn(submission));
  }

  /** Only the next run of the app sends it, unless the survey is submitted in this one. */
  keepDraft(surveyId: string, responses: readonly SurveyStepResponse[]): void {
    const draft = this.createSubmission(surveyId, responses);
    // Marks the draft as underway although nothing is sent, which makes sendAgain() pass over it
    // in this run.
    this.underway.add(draft);
    // Replaces the previous draft, so at most one from this run is kept.
    this.keep([...this.unsent.filter((other) => other !== this.draft), draft]);
    this.draft = draft;
  }

  submit(surveyId: string, responses: readonly SurveyStepResponse[]): Promise<void> {
    // Drops the draft from memory only; send() writes the list right after, before its first
    // await, so storage goes from the draft to the submission in one step.
    this.unsent = this.unsent.filter((other) => other !== this.draft);
    return this.send(this.createSubmission(surveyId, responses));
  }

  /** The user is not asked again. */
  completeNpsSurvey(): Promise<void> {
    return this.send({ userId: this.authStore.userId });
  }

  private createSubmission(surveyId: string, responses: readonly SurveyStepResponse[]): Submission {
    return { userId: this.authStore.userId, answers: { survey_id: surveyId, survey_responses: responses } };
  }

  private sendAgain(): void {
    // send() replaces this.unsent while this loop runs. That is harmless because keep() assigns a
    // new array and the loop goes on over the old one.
    for (const submission of this.unsent)
      if (this.isOwn(submission) && !this.underway.has(submission)) void this.send(submission);
  }

  /**
   * Does not reject when the request fails: the error is logged and the submission stays kept,
   * unless it was refused.
   */
  private async send(submission: Submission): Promise<void> {
    const { answers, userId } = submission;
    // Happens before the request, so the app takes the user out of the group even when offline.
    if (!answers) this.userStoreFacade.removeUserFeatureGroup(UserFeatureGroup.NPS_SURVEY);
    // Stored before the request, so closing the app in the meantime loses nothing.
    this.keep([...this.unsent.filter((other) => other !== submission), submission]);
    this.underway.add(submission);
    try {
      await firstValueFrom(
        this.baseService.post(answers ? 'survey-response/' : `users/${userId}/remove-nps-survey/`, answers ?? {}),
      );
      this.loggerService.info('The survey was submitted');
      this.forget(submission);
      // Sent as a submission of its own, so if it fails only this part is tried again and not the
      // answers.
      if (answers?.survey_id === this.npsSurveyId) await this.completeNpsSurvey();
    } catch (error) {
      this.loggerService.error('The survey was not submitted:', error);
      if (isRefused(error)) this.forget(submission);
    } finally {
      this.underway.delete(submission);
    }
  }

  private isOwn({ userId }: Submission): boolean {
    return userId === this.authStore.userId;
  }

  private forget(submission: Submission): void {
    this.keep(this.unsent.filter((other) => other !== submission));
  }
  private keep(unsent: readonly Submission[]): void {
    this.unsent = unsent;
    this.browserStorageService.setItemLocalStorage(AppStorageKey.UNSENT_SURVEYS, unsent.length ? unsent : undefined);
  }
  private getKept(): readonly Submission[] {
    return this.browserStorageService.getItemLocalStorage(AppStorageKey.UNSENT_SURVEYS) ?? [];
  }
}

/** Another try would meet the same answer. */
function isRefused(error: unknown): boolean {
  // Other failures, such as a lost connection or a status of 500, leave the submission in place
  // for another try.
  return error instanceof HttpErrorResponse && [400, 403, 404, 413, 422].includes(error.status);
}
