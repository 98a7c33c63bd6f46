/*
 * Takes the values of the studyset form, has StudysetCreationService create the studyset under a
 * loading indicator, and in a sheet dismisses the surrounding ion-modal with the result. As a page
 * of its own it closes nothing here and leaves what follows to that service. The creation data
 * passes through untouched and says what the studyset is needed for; for an exam date the steps
 * are tracked as well. Entering and leaving the view is announced through the message service.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, ElementRef, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ContentDestinationSelectionMode, TrackingSourceQueryParam } from '@/core/analytics/tracking-source';
import { MessageService } from '@/core/bus/message.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { UtilsService } from '@/ui/overlays/utils.service';
import { ExamJourneyTrackingService } from '../exam-journey-tracking.service';
import { CreateEditStudysetComponent } from '../public/create-edit-studyset/create-edit-studyset.component';
import { StudysetCreationData, StudysetFormValue } from '../public/studyset-creation.types';
import { StudysetCreationService } from './studyset-creation.service';

/** A page of its own, and a sheet for those who need a new studyset for something. */
@Component({
  selector: 'app-create-studyset-page',
  imports: [
    BottomSheetTemplateComponent,
    CreateEditStudysetComponent,
    IonBackButton,
    IonButtons,
    IonHeader,
    IonTitle,
    IonToolbar,
    MirelColorDirective,
    NgTemplateOutlet,
    TranslatePipe,
  ],
  providers: [StudysetCreationService],
  templateUrl: './create-studyset-page.component.html',
  styleUrl: './create-studyset-page.component.css',
})
export class CreateStudysetPageComponent {
  /** What the studyset is for. Without it the new one opens. */
  readonly studysetCreationData = input<StudysetCreationData>();
  /**
   * Decides whether a successful creation dismisses the sheet. CreateStudysetModalService sets it
   * to true.
   */
  readonly isModal = input(false, { transform: booleanAttribute });
  readonly hideExamDate = input(false, { transform: booleanAttribute });
  /** Gives way to the one that the address names. */
  readonly trackingSource = input<string>();

  protected readonly colorId = signal(1);
  /**
   * May refer to the field below it because a computed runs when it is first read, which is after
   * the fields have been initialised.
   */
  protected readonly source = computed(() => this.sourceInAddress ?? this.trackingSource());
  /**
   * Read once on creation, so later changes of the address have no effect. A missing parameter
   * gives null, and `??` then takes the input.
   */
  private readonly sourceInAddress = inject(ActivatedRoute).snapshot.queryParamMap.get(TrackingSourceQueryParam);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly examJourneyTrackingService = inject(ExamJourneyTrackingService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly messageService = inject(MessageService);
  private readonly studysetCreationService = inject(StudysetCreationService);
  private readonly utilsService = inject(UtilsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  // Called by Ionic
  ionViewDidEnter(): void {
    this.messageService.sendOnCreateStudysetViewDidEnter(true);
  }
  /**
   * Counterpart of the message on entering. It is sent when leaving begins, while the other waits
   * until entering is complete.
   */
  ionViewWillLeave(): void {
    this.messageService.sendOnCreateStudysetViewDidEnter(false);
  }

  protected onCreateOrUpdateStudyset(value: StudysetFormValue): void {
    this.trackExamJourney('submit_creating_studyset');
    // Collected before the work starts, so that the creation does not depend on the inputs later
    // on.
    const context = { data: this.studysetCreationData(), trackingSource: this.source() };
    // Not ended with the page: what has begun here is done to its end
    this.loadingService
      .whileLoading(() => {
        // Counts attempts, not successes: it is sent before the creation has answered, and again
        // when the user tries once more after an error.
        this.analyticsService.trackEvent({ action: 'subjects_add_subject' });
        return this.studysetCreationService.create(value, context);
      })
      .subscribe({ next: (studyset) => this.isModal() && this.onClose(studyset), error: this.showError });
  }

  /**
   * With a studyset this is the successful end; without one the user has given up, which is
   * tracked as a break. The studyset becomes the answer that the opener of the sheet is waiting
   * for. Outside an ion-modal `closest` finds nothing and no dismissal happens.
   */
  protected onClose(studyset?: Studyset): void {
    if (!studyset) this.trackExamJourney('break');
    void this.host.nativeElement.closest('ion-modal')?.dismiss(studyset);
  }

  /**
   * An arrow function in a field, because it is passed to `subscribe` as a bare reference and
   * would lose `this` as a method. The view stays open after an error, so the user can submit
   * again.
   */
  private readonly showError = (error: Error) => {
    this.loggerService.error(error);
    // The message of the error is itself what the alert is given, so errors from the creation must
    // carry a text key that can be shown, such as ERROR.ERROR_MOVE_FLASHCARDS_TO_NEW_SET.
    if (!this.utilsService.handlePotentialOfflineError(error))
      void this.customDialogService.showAlertMessage(error.message);
  };

  private trackExamJourney(action: string): void {
    // Silent unless the studyset is created for an exam date, so callers need not check the mode
    // themselves.
    if (this.studysetCreationData()?.creationMode === ContentDestinationSelectionMode.ADD_EXAM_DATE)
      this.examJourneyTrackingService.track('create_studyset', action);
  }
}
