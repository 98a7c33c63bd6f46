/*
 * Holds the state of the report dialog: the reason chosen so far decides on the heading and on
 * whether there is a further menu, and a flag marks the report as submitted. goBack walks the same
 * way in reverse and closes the dialog from the first menu. report sends the reason, the text and
 * the inputs, and a failure shows up later as a toast.
 */
import { Component, ElementRef, computed, inject, input, signal } from '@angular/core';
import { defaultIfEmpty, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { FeedbackService, ReportContentType } from '@/features/guidance/public/feedback.service';
import { goBackWithBackButton } from '@/ui/overlays/overlay-back-button';
import { BottomSheetTemplateComponent } from '@/ui/overlays/sheet-template/bottom-sheet-template.component';
import { ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { ContentReportReasonSelection, ReportMenus, getReportHeading } from './content-report-reasons';
import { ReportFormComponent } from './report-form.component';
import { ReportMenuComponent } from './report-menu.component';
import { ReportSubmittedComponent } from './report-submitted.component';

/** Leads through the reasons for a report to a short form, and thanks for it. */
@Component({
  selector: 'app-content-report-menu',
  imports: [
    BottomSheetTemplateComponent,
    ReportFormComponent,
    ReportMenuComponent,
    ReportSubmittedComponent,
    TranslatePipe,
  ],
  templateUrl: './content-report-menu.component.html',
  styleUrl: './content-report-menu.component.css',
})
export class ContentReportMenuComponent {
  readonly reportedContentId = input.required<number>();
  readonly contentType = input.required<ReportContentType>();
  readonly studysetId = input<number>();
  readonly isPrivate = input(false);

  private readonly feedbackService = inject(FeedbackService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);

  protected readonly reason = signal<ContentReportReasonSelection>(ContentReportReasonSelection.INITIAL);
  /** The menu from which the form was reached. */
  protected readonly lastReason = signal<ContentReportReasonSelection>(ContentReportReasonSelection.INITIAL);
  protected readonly isSubmitted = signal(false);
  protected readonly heading = computed(() => getReportHeading(this.reason()));
  /**
   * Undefined for reasons without a menu, which is how goBack recognises the form.
   */
  protected readonly menu = computed(() => ReportMenus[this.reason()]);

  constructor() {
    goBackWithBackButton(() => {
      // After submitting, there is no way back to the form, or the same report could be sent
      // twice. There and on the first menu the handler changes nothing and returns false.
      const hasWayBack = !this.isSubmitted() && this.reason() !== ContentReportReasonSelection.INITIAL;
      if (hasWayBack) this.goBack();
      return hasWayBack;
    });
  }

  protected goBack(): void {
    if (this.reason() === ContentReportReasonSelection.INITIAL) return this.close();
    // A submenu leads to the first menu, the form to the menu before it. From the form for "spam",
    // reached through "junk or spam", the first step back shows that submenu and the second the
    // first menu.
    this.reason.set(this.menu() ? ContentReportReasonSelection.INITIAL : this.lastReason());
  }

  protected close(): void {
    // The modal is found through the DOM, as the nearest one around the component. Outside of a
    // modal nothing happens.
    void this.host.nativeElement.closest('ion-modal')?.dismiss();
  }

  /** Thanks at once. The request outlives the menu. */
  protected report(text: string): void {
    // Whatever the request emits becomes true, and a stream that completes without a value yields
    // false. So a request that ends silently counts as failed, just like one that throws.
    this.feedbackService
      .sendReport({
        text,
        contentType: this.contentType(),
        contentId: this.reportedContentId(),
        reason: this.reason(),
        studysetId: this.studysetId(),
        isPrivate: this.isPrivate(),
      })
      .pipe(
        map(() => true),
        defaultIfEmpty(false),
      )
      .subscribe({
        // Only the false of an empty stream gets to the right-hand side. There is no error to log
        // then.
        next: (hasArrived) => hasArrived || this.tellFailure(),
        error: (error: unknown) => {
          this.loggerService.error(error);
          this.tellFailure();
        },
      });
    this.isSubmitted.set(true);
  }

  /**
   * May run when the dialog is long closed, so it uses a toast and nothing of its own template.
   */
  private tellFailure(): void {
    void this.utilsService.showToastMessage(this.translationService.get('ERROR.ERROR_GENERIC'), ToastType.ERROR);
  }
}
