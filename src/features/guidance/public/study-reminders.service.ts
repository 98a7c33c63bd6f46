/*
 * Waits for a moment when the user has just studied, asks in a dialog whether to turn on
 * reminders, and saves the answer to the user's settings. The constructor joins user and
 * notification state into one stream: goodMoments waits for the stored time and then for a study
 * event, and ask handles the dialog. Afterwards scheduleNext stores a later time and emits
 * scheduled$, which makes goodMoments read the schedule again. Reminders that are on, a missing
 * user or missing notifications stop the waiting.
 */
import { Injectable, inject } from '@angular/core';
import { isAfter, isToday } from 'date-fns';
import {
  BehaviorSubject,
  EMPTY,
  Observable,
  combineLatest,
  distinctUntilChanged,
  exhaustMap,
  map,
  merge,
  switchMap,
  take,
  timer,
} from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { AnalyticsService } from '@/session/analytics.service';
import { SessionService } from '@/session/session.service';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { UserService } from '@/data/api/user/user.service';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import {
  CustomDialogButtonRole,
  CustomDialogButtonType,
  CustomDialogInput,
} from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';

/** Stored on the device. Times in milliseconds. */
interface StudyReminderRequestSchedule {
  /** How often the user was asked. */
  readonly attempts: number;
  /** From the last question to the next; 0 before the first. */
  readonly interval: number;
  readonly nextRequestAt: number;
}

const FIRST_INTERVAL = 7 * 24 * 60 * 60 * 1000;
/** Of a document that somebody has really read. */
const MIN_READING_TIME = 5 * 60 * 1000;
const SESSION_TO_ASK_IN = 5;
const TEXTS = 'NOTIFICATIONS.ENABLE_STUDY_REMINDERS_DIALOG';

/**
 * Offers reminders to those who have just learned, and have notifications but no reminders: at first soon, then ever more
 * seldom.
 */
@Injectable({ providedIn: 'root' })
export class StudyRemindersService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly sessionService = inject(SessionService);
  private readonly translationService = inject(TranslationService);
  private readonly userService = inject(UserService);
  private readonly utilsService = inject(UtilsService);

  /**
   * Emits at once on subscription, so goodMoments reads the schedule without waiting for a first
   * question.
   */
  private readonly scheduled$ = new BehaviorSubject<void>(undefined);

  constructor() {
    // Other changes to the user are held back here, as each one that passed would restart the wait
    // in goodMoments through switchMap.
    const user$ = inject(UserStoreFacade).userUnfiltered$.pipe(
      distinctUntilChanged(
        (previous, user) =>
          previous?.id === user?.id && previous?.settings.learningPlanEnabled === user?.settings.learningPlanEnabled,
      ),
    );
    combineLatest([user$, inject(DeviceStoreFacade).selectNotificationsEnabled$])
      .pipe(
        switchMap(([user, hasNotifications]) =>
          user && !user.settings.learningPlanEnabled && hasNotifications
            ? this.goodMoments().pipe(map(() => user.notificationTimeSlot ?? undefined))
            : EMPTY,
        ),
        // The answer changes the user, which must not cut off what follows from it
        exhaustMap((timeSlot) => this.ask(timeSlot)),
      )
      .subscribe();
  }

  init(): void {
    // Its work starts with the service
  }

  /**
   * Emits at most once for each reading of the schedule: take(1) ends the wait after the first
   * event, and a new wait begins when scheduled$ emits.
   */
  private goodMoments(): Observable<unknown> {
    return this.scheduled$.pipe(
      map(() => this.readSchedule()),
      switchMap(({ nextRequestAt }) => {
        this.loggerService.debug('[Study Reminder] Next request at', new Date(nextRequestAt).toLocaleString());
        // A time on a later day gets no timer and is looked at again when the stream starts anew,
        // for example at the next start of the app. For a time later today the timer waits, and
        // for one in the past it fires at once. Browser timers hold at most 2^31 - 1 ms, about
        // 24.8 days, which is less than the third interval of 28 days.
        if (isAfter(nextRequestAt, Date.now()) && !isToday(nextRequestAt)) return EMPTY;
        return timer(new Date(nextRequestAt)).pipe(
          switchMap(() =>
            merge(
              this.messageService.onStudysetWithExamDateCreated(),
              this.messageService.onExamDateAddedToStudySet(),
              this.sessionService.onSession(SESSION_TO_ASK_IN),
              this.messageService.onLearnFlashcardsPageClosed(),
              this.messageService.onDocumentClosedAfter(MIN_READING_TIME),
            ),
          ),
          take(1),
        );
      }),
    );
  }

  /**
   * Errors from the dialog are caught and logged here, so the stream that called this keeps
   * running.
   */
  private async ask(timeSlot: string | undefined): Promise<void> {
    try {
      this.analyticsService.trackEvent({ action: 'study_reminder_request' });
      const input: CustomDialogInput = {
        type: 'time',
        value: timeSlot,
        labelTranslationKey: `${TEXTS}.INPUT_LABEL`,
        hintTranslationKey: `${TEXTS}.INPUT_HINT`,
      };
      const isOn = !!(await this.showDialog(input));
      this.analyticsService.trackEvent({ action: 'study_reminder_response', properties: { enabled: isOn } });
      this.analyticsService.setAmplitudeUserProperty('learning_plan_enabled', Number(isOn));
      // The time is read from the object that was handed to the dialog, so a changed time gets
      // here only if the dialog writes it there.
      await this.save(isOn, input.value);
    } catch (error) {
      this.loggerService.error('The offer of reminders failed:', error);
    } finally {
      // Runs after a yes, a no and a failure alike; without it the stored time would stay in the
      // past and the user could be asked again at the next start.
      this.scheduleNext();
    }
  }

  private showDialog(input: CustomDialogInput): Promise<boolean | null | undefined> {
    return this.customDialogService.showScheduledCustomDialogPromise({
      imageSource: 'assets/svgs/daily_reminder.svg',
      preHeading: this.translationService.get(`${TEXTS}.PRE_HEADING`),
      heading: this.translationService.get(`${TEXTS}.HEADING`),
      headingEmote: 'assets/gifs/emotes/rocket.gif',
      showCloseButton: true,
      input,
      buttons: [
        {
          type: CustomDialogButtonType.PRIMARY,
          textTranslationKey: `${TEXTS}.TURN_ON_REMINDERS`,
          // Waits for a time
          role: CustomDialogButtonRole.CONFIRM,
          returnData: true,
        },
      ],
    });
  }

  /**
   * Catches errors of the request itself, so ask goes on normally. The time slot is sent with a
   * yes only; a no leaves it out of the update.
   */
  private async save(isOn: boolean, timeSlot: string | undefined): Promise<void> {
    const update = new UserUpdateBuilder().userSetting('learningPlanEnabled', isOn);
    try {
      await firstValueOrNull(this.userService.updateUser(isOn ? update.notificationTimeSlot(timeSlot) : update));
    } catch (error) {
      this.loggerService.warn('The reminders were not saved:', error);
      // Whoever said no has none anyway
      if (isOn) this.utilsService.alertAboutError(error);
    }
  }

  private readSchedule(): StudyReminderRequestSchedule {
    const stored = this.browserStorageService.getItemLocalStorage<StudyReminderRequestSchedule>(
      AppStorageKey.STUDY_REMINDER_REQUEST_SCHEDULE,
    );
    // The first reading stores a schedule that is due now, so the next good moment already leads
    // to a question.
    return stored ?? this.store({ attempts: 0, interval: 0, nextRequestAt: Date.now() });
  }

  private scheduleNext(): void {
    const { attempts, interval } = this.readSchedule();
    const customInterval = this.browserStorageService.getItemLocalStorage<number>(
      AppStorageKey.DEBUG_CUSTOM_STUDY_REMINDER_REQUEST_INTERVAL,
    );
    // Without a custom interval, attempts 0 gives 7 days × 1, attempts 1 gives 7 × 2 = 14 days,
    // and attempts 2 gives 28. A custom value can replace the first week only, since a stored
    // interval comes before it.
    const nextInterval = (interval || customInterval || FIRST_INTERVAL) * (attempts ? 2 : 1);
    this.store({ attempts: attempts + 1, interval: nextInterval, nextRequestAt: Date.now() + nextInterval });
    // Has to follow store, because goodMoments reads the schedule synchronously when this emits.
    this.scheduled$.next();
  }

  private store(schedule: StudyReminderRequestSchedule): StudyReminderRequestSchedule {
    this.browserStorageService.setItemLocalStorage(AppStorageKey.STUDY_REMINDER_REQUEST_SCHEDULE, schedule);
    return schedule;
  }
}
