/*
 * A form that creates an exam or study event, or changes the one passed in. Its fields are linked
 * signals that start from the inputs and then hold what the user enters. Choosing a studyset in
 * another modal fills in both its id and the name. Reminder days depend on notification
 * permission, which is checked at the start, on each resume and after a request. Saving builds one
 * input object, sends it, and on success closes the ion-modal with the result before analytics is
 * told; on failure the form stays open.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { Subject, debounceTime, merge, of, switchMap } from 'rxjs';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { TabName } from '@/core/config/routes';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { PlatformService } from '@/core/platform/platform.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { calendarDaysBetween, getYearValues } from '@/core/util/dates';
import { StudyplanEventService } from '@/data/api/studyplan/studyplan-event.service';
import { DeviceStoreFacade } from '@/data/store/device/device-store.facade';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { NotificationsService } from '@/features/guidance/public/notifications.service';
import { CalendarDate } from '@/models/calendar-date';
import { CreateEditMode } from '@/models/create-edit-mode';
import { StudyplanEvent, StudyplanEventInput } from '@/models/studyplan-event';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { DateInputComponent } from '@/ui/widgets/date-time-input/date-input.component';
import { TimeInputComponent } from '@/ui/widgets/date-time-input/time-input.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { SelectButtonComponent } from '@/ui/widgets/select-button/select-button.component';
import { ExamJourneyTrackingService } from '../../exam-journey-tracking.service';
import { CreateEditStudyplanEventResult } from '../../public/create-edit-studyplan-event-modal.service';
import { FlashcardsDestinationSelectionModalService } from '../../public/flashcards-destination-selection-modal.service';
import { WeekdayPickerComponent } from '../weekday-picker/weekday-picker.component';

const TOAST_DURATION_MS = 5000;
/** Several taps on weekdays ask for the permission once. */
const PERMISSION_DELAY_MS = 500;
/**
 * Looked up by day number minus 1, so reminder day 1 is Monday and 7 is Sunday. The spellings are
 * values sent to analytics, not texts for the user.
 */
const WeekdayNamesForEvents = ['Mo', 'Tu', 'We', 'Thu', 'Fr', 'Sa', 'Su'];

/** An exam or a time to study. Open it with CreateEditStudyplanEventModalService. */
@Component({
  selector: 'app-create-edit-studyplan-event',
  imports: [
    ButtonComponent,
    DateInputComponent,
    FilterDialogPresentationComponent,
    FormFieldComponent,
    InputDirective,
    LabelComponent,
    SelectButtonComponent,
    SlideToggleComponent,
    TimeInputComponent,
    TranslatePipe,
    WeekdayPickerComponent,
  ],
  templateUrl: './create-edit-studyplan-event.component.html',
  styleUrl: './create-edit-studyplan-event.component.css',
})
export class CreateEditStudyplanEventComponent {
  /**
   * Preselects the day of a new event. When studyplanEvent is given, its own date wins.
   */
  readonly date = input<CalendarDate>();
  /** Changes this one in place of making another. */
  readonly studyplanEvent = input<StudyplanEvent>();
  /**
   * Set when the form is opened from the feed. It changes the tracking source, reports a 'break'
   * when closed without saving, and leads to the studyset after an exam for one is saved.
   */
  readonly isFeedNewExam = input(false);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly examJourneyTrackingService = inject(ExamJourneyTrackingService);
  private readonly flashcardsDestinationSelectionModalService = inject(FlashcardsDestinationSelectionModalService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly notificationsService = inject(NotificationsService);
  private readonly platformService = inject(PlatformService);
  private readonly studyplanEventService = inject(StudyplanEventService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  // What the user has entered
  protected readonly name = linkedSignal(() => this.studyplanEvent()?.name ?? '');
  protected readonly studysetId = linkedSignal(() => this.studyplanEvent()?.studysetId);
  /**
   * Stays undefined without an event or a preselected date, and isValid is then false until the
   * user picks one.
   */
  protected readonly dateText = linkedSignal(() => {
    const date = this.date();
    return this.studyplanEvent()?.date ?? (date && CalendarDate.toText(date));
  });
  /**
   * Weekday numbers from 1 to 7. They are kept when reminders are switched off; only the saved
   * input leaves them out.
   */
  protected readonly reminderDays = linkedSignal<readonly number[]>(() => this.studyplanEvent()?.reminderDays ?? []);
  protected readonly reminderTime = linkedSignal(() => this.studyplanEvent()?.reminderTime);
  /**
   * Starts switched on only if the event already has at least one reminder day.
   */
  protected readonly showReminders = linkedSignal(() => !!this.studyplanEvent()?.reminderDays?.length);
  /**
   * Remembers whether the studyset was made during the selection, because the toast after saving
   * words that differently. It is a plain field as nothing rendered depends on it.
   */
  private isNewStudyset = false;

  /**
   * A name of spaces alone does not count. Studyset and reminders are optional.
   */
  protected readonly isValid = computed(() => !!this.name().trim() && !!this.dateText());
  /**
   * Follows the chosen id: switchMap drops the previous studyset's stream, so a late change there
   * cannot overwrite the name of the current one.
   */
  private readonly studyset = toSignal(
    toObservable(this.studysetId).pipe(switchMap((id) => this.studysetsStoreFacade.studysetByIdUnfiltered(id))),
  );
  /** The store may lack the studyset: then its number has to do. */
  protected readonly studysetName = computed(() => this.studyset()?.name ?? this.studysetId()?.toString());
  protected readonly yearValues = getYearValues({ yearsIntoPast: 2, yearsIntoFuture: 2 });
  /**
   * Depends only on whether an event was passed in, and decides the result's mode, the error text
   * and the action in analytics.
   */
  private readonly mode = computed(() => (this.studyplanEvent() ? CreateEditMode.EDIT : CreateEditMode.CREATE));
  private readonly trackingSource = computed(() => (this.isFeedNewExam() ? 'examjourney_feed_card' : 'calendar'));

  private readonly areNotificationsEnabled = toSignal(inject(DeviceStoreFacade).selectNotificationsEnabled$);
  /**
   * What the phone last answered, undefined until the first check is back. Both the checks and the
   * permission requests write it.
   */
  private readonly notificationsPermissionState = signal<string | undefined>(undefined);
  private readonly permissionRequests$ = new Subject<void>();

  constructor() {
    // The leading value makes the first check happen at once. The check is repeated on resume
    // because the user may have changed the permission in the system settings meanwhile. Outside a
    // device there is nothing to ask, so the state counts as granted.
    merge(of(undefined), this.platformService.resumed$())
      .pipe(
        switchMap(() => (this.platformService.isDevice ? this.notificationsService.checkPermissions() : of('granted'))),
        takeUntilDestroyed(),
      )
      .subscribe((state) => this.notificationsPermissionState.set(state));
    // Three quick taps on weekdays restart the delay each time and lead to one request, 500 ms
    // after the last. The answer goes into the same signal, so the next tap can be accepted.
    this.permissionRequests$
      .pipe(
        debounceTime(PERMISSION_DELAY_MS),
        switchMap(() => this.notificationsService.enableDeviceNotifications(true, { referToSystemSettings: true })),
        takeUntilDestroyed(),
      )
      .subscribe((state) => this.notificationsPermissionState.set(state));
    // Goes through close, so that the back button gives the same result and tracking as any other
    // way of leaving without saving.
    goBackWithBackButton(() => {
      this.close();
      return true;
    });
  }

  /**
   * Nothing is to be moved into the studyset, so the selection is empty and the mode only says
   * that an exam date is being added.
   */
  protected onSelectStudySet(): void {
    this.examJourneyTrackingService.track('set_exam', 'select_studyset');
    this.flashcardsDestinationSelectionModalService
      .showModal({
        mode: ContentDestinationSelectionMode.ADD_EXAM_DATE,
        selectionInfos: [],
        trackingSource: this.trackingSource(),
      })
      .subscribe(({ destination }) => {
        // Leaving the selection without a choice keeps the form as it was.
        if (!destination) return;
        const { name } = destination;
        // Set again with each choice, so that a later choice of an existing studyset clears the
        // flag of a new one.
        this.isNewStudyset = !!destination.isNew;
        // The name made from the studyset replaces whatever stood in the field; the user can still
        // change it.
        this.name.set(this.translationService.get('STUDYPLAN.CREATE_EDIT.NAME_FROM_EXAM', { name }));
        this.studysetId.set(destination.studysetId);
      });
  }

  /**
   * Leaves reminderDays alone, so that switching off and on again brings back the same days.
   */
  protected toggleReminders(showReminders: boolean): void {
    this.showReminders.set(showReminders);
    this.examJourneyTrackingService.track(
      'create_new_studyset',
      `toggle_add_reminders_${showReminders ? 'on' : 'off'}`,
    );
  }

  /** Without the phone's permission a choice would come to nothing: it is taken back, and the phone asks. */
  protected onReminderDaysChange(reminderDays: readonly number[]): void {
    // Either the stored setting or the phone's permission is enough to keep the choice. With the
    // permission granted but the setting off, the days stay and the steps below still run to
    // enable notifications.
    const canRemind = this.areNotificationsEnabled() || this.notificationsPermissionState() === 'granted';
    this.reminderDays.set(canRemind ? reminderDays : []);
    if (this.areNotificationsEnabled()) return;
    // Choosing a reminder shows interest, so an earlier refusal no longer stands.
    this.browserStorageService.setItemLocalStorage(AppStorageKey.HAS_USER_DECLINED_NOTIFICATIONS, false);
    if (this.platformService.isDevice) this.permissionRequests$.next();
  }

  /**
   * The input is read from the form once, so that the request and the completion event describe
   * the same values. With the toggle off, an empty list is sent in place of the days, which also
   * removes the reminders of an event being edited.
   */
  protected upsertStudyplanEvent(): void {
    const studyplanEventInput: StudyplanEventInput = {
      name: this.name(),
      date: CalendarDate.fromText(this.dateText() ?? ''),
      reminderDays: this.showReminders() ? this.reminderDays() : [],
      reminderTime: this.reminderTime(),
      studysetId: this.studysetId(),
    };
    // Not ended with the modal: what has been sent counts
    this.loadingService
      .whileLoading(() => {
        this.examJourneyTrackingService.track('set_exam', 'submit_creating_exam');
        const event = this.studyplanEvent();
        // An existing event is updated under its id; without one a new event is created. Both
        // answer with the saved event, which close needs.
        return event
          ? this.studyplanEventService.updateStudyplanEvent(event.id, studyplanEventInput)
          : this.studyplanEventService.createStudyplanEvent(studyplanEventInput);
      })
      .subscribe({
        next: (studyplanEvent) => {
          // Closing comes first, and the tracking uses the input that was sent, so it does not
          // depend on the modal still being there.
          this.close(studyplanEvent);
          this.trackCompletion(studyplanEventInput);
        },
        // The modal is not closed here, so the entries remain and the user can try again.
        error: (error: unknown) => {
          this.loggerService.warn('The event could not be saved:', error);
          const textKey = this.mode() === CreateEditMode.EDIT ? 'ERROR_EDIT' : 'ERROR_CREATE';
          void this.customDialogService.showAlertMessage(`STUDYPLAN.CREATE_EDIT.${textKey}`);
        },
      });
  }

  /**
   * Called with the saved event after success and without one on leaving. The result carries mode
   * and title in both cases; a missing studyplanEvent tells the opener that nothing was saved.
   */
  protected close(studyplanEvent?: StudyplanEvent): void {
    const studysetId = this.studysetId();
    if (this.isFeedNewExam()) {
      // Only a saved event with a studyset has a page to lead to.
      if (studyplanEvent && studysetId) this.showExam(studysetId);
      else this.examJourneyTrackingService.track('set_exam', 'break');
    }
    const result: CreateEditStudyplanEventResult = { studyplanEvent, mode: this.mode(), title: this.name() };
    void this.host.nativeElement.closest('ion-modal')?.dismiss(result);
  }

  /**
   * Goes to the studyset's page, while the toast's button offers the way to the studyplan tab
   * instead. The toast stays for 5 seconds and does not hold up the navigation.
   */
  private showExam(studysetId: number): void {
    const textKey = this.isNewStudyset ? 'EXAM_PLUS_STUDYSET_SUCCESSFULLY_CREATED' : 'EXAM_SUCCESSFULLY_CREATED';
    void this.utilsService.showToastMessage(
      this.translationService.get(`FEED.${textKey}`),
      ToastType.SUCCESS,
      ToastPosition.BOTTOM,
      TOAST_DURATION_MS,
      {
        text: this.translationService.get('FLASHCARDS_ADD.SHOW'),
        handler: () => void this.navigationService.goToTab(TabName.STUDYPLAN),
      },
    );
    void this.navigationService.navigateForwardToStudyset(studysetId);
  }

  /**
   * The stored month counts from 0 and analytics gets it from 1: month 3 is sent as 4. The full
   * date is always written in English, so that reports do not vary with the user's language.
   * Reminder days [1, 4] are sent as 'Mo' and 'Thu' with a quantity of 2.
   */
  private trackCompletion({ name, date, reminderDays, reminderTime }: StudyplanEventInput): void {
    const dueDate = CalendarDate.toDate(date);
    this.analyticsService.trackEvent({
      action: 'calendar_create_event_complete',
      properties: {
        action: this.mode() === CreateEditMode.EDIT ? 'edit_existing_event' : 'create_new_event',
        dueDateFull: dueDate.toLocaleDateString('en', { year: 'numeric', month: 'long', day: 'numeric' }),
        dueDateDay: date.day,
        dueDateMonth: date.month + 1,
        dueDateYear: date.year,
        hasReminder: reminderDays.length > 0,
        reminderWeekdaysArray: reminderDays.map((day) => WeekdayNamesForEvents[day - 1]),
        reminderWeekdaysQuantity: reminderDays.length,
        reminderTime,
        title: name,
        daysUntilDueDate: calendarDaysBetween(dueDate),
        source: this.trackingSource(),
      },
    });
  }
}
