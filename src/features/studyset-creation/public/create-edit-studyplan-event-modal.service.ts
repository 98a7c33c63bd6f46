/*
 * Opens the modal for entering or editing a studyplan event and resolves once it is closed. The
 * options become properties of a component that is loaded on demand, and the result comes back
 * through an observable of which only the first value counts. A modal closed without a saved event
 * is reported to analytics as a cancellation.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { CalendarDate } from '@/models/calendar-date';
import { CreateEditMode } from '@/models/create-edit-mode';
import { StudyplanEvent } from '@/models/studyplan-event';
import { AnalyticsService } from '@/session/analytics.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { presentModalAsObservable } from '@/ui/overlays/overlay-presentation';

/** One of these. */
export interface CreateEditStudyplanEventModalOptions {
  /** For a new event. */
  readonly currentDate?: CalendarDate;
  readonly studyplanEventToEdit?: StudyplanEvent;
  /** For an exam, which gets its name from the studyset that it is about. */
  readonly isFeedNewExam?: boolean;
}

export interface CreateEditStudyplanEventResult {
  /** Absent when nothing was saved. */
  readonly studyplanEvent?: StudyplanEvent;
  /**
   * Read here only for the cancellation event, together with the title.
   */
  readonly mode: CreateEditMode;
  readonly title: string;
}

/** Lets the user enter an exam or a time to study. */
@Injectable({ providedIn: 'root' })
export class CreateEditStudyplanEventModalService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with the saved event, or with nothing. */
  async show(options: CreateEditStudyplanEventModalOptions): Promise<StudyplanEvent | undefined> {
    // Looks at the keys and not at their values, and rejects only an empty object; isFeedNewExam
    // alone is enough.
    if (!Object.keys(options).length) throw new Error('Set either currentDate or studyplanEventToEdit!');
    const result = await firstValueFrom(
      presentModalAsObservable<CreateEditStudyplanEventResult>(() => createForOneTap(() => this.createModal(options))),
    );
    if (!result?.studyplanEvent) {
      // Without any result there is no title or mode, and the event goes out with properties
      // undefined.
      const properties = result && { title: result.title, mode: result.mode };
      this.analyticsService.trackEvent({ action: 'calendar_create_event_cancel', properties });
    }
    return result?.studyplanEvent;
  }

  private async createModal({
    currentDate,
    studyplanEventToEdit,
    isFeedNewExam = false,
  }: CreateEditStudyplanEventModalOptions): Promise<HTMLIonModalElement> {
    // Loaded only when a modal is created; a static import would pull the component in with this
    // service.
    const { CreateEditStudyplanEventComponent } =
      await import('../studyplan/create-edit-studyplan-event/create-edit-studyplan-event.component');
    // A feed exam opens without a date even when currentDate was given.
    return this.modalController.create({
      component: CreateEditStudyplanEventComponent,
      componentProps: {
        date: isFeedNewExam ? undefined : currentDate,
        studyplanEvent: studyplanEventToEdit,
        isFeedNewExam,
      },
      cssClass: 'auto-height-modal',
      htmlAttributes: { 'aria-label': this.translationService.get('STUDYPLAN.CREATE_EDIT.HEADING') },
    });
  }
}
