/*
 * Lets the user describe a problem and sends it. The text lives in the form of IssueDraftService;
 * submit reads it from there, hands it to ReportIssueService and closes the page after the answer.
 * Two states guard the wait: isSending against a second tap, and destroyRef against closing a page
 * that is already gone.
 */
import { Component, DestroyRef, ElementRef, inject, viewChild } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PageViewName } from '@/core/analytics/analytics-event';
import { AnalyticsService } from '@/session/analytics.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { IssueDraftService } from './issue-draft.service';
import { ReportIssueService } from './report-issue.service';

const EVENT_PROPERTIES = { source: 'report_issue' };

@Component({
  selector: 'app-report-issue-page',
  imports: [
    ButtonComponent,
    FormFieldComponent,
    InputDirective,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  providers: [ReportIssueService],
  templateUrl: './report-issue-page.component.html',
  styleUrl: './report-issue-page.component.css',
})
export class ReportIssuePageComponent {
  /**
   * IssueDraftService is not among the providers of this page, unlike ReportIssueService, so the
   * form is not created and dropped together with the page.
   */
  protected readonly form = inject(IssueDraftService).form;
  /** Where the page leads when it was opened directly. */
  protected readonly parentPage = '/profile/settings';

  private readonly reportIssueService = inject(ReportIssueService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly navController = inject(NavController);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Finds the first input by its directive but reads the host element, since focus() belongs to
   * the element.
   */
  private readonly descriptionField = viewChild.required<unknown, ElementRef<HTMLElement>>(InputDirective, {
    read: ElementRef,
  });
  /**
   * Stays true once set, so a second tap does nothing even while the page is closing.
   */
  private isSending = false;

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    this.analyticsService.trackPageView(PageViewName.REPORT_ISSUE);
    this.analyticsService.trackEvent({ action: 'feedback_issue_report_open', properties: EVENT_PROPERTIES });
    this.descriptionField().nativeElement.focus();
  }

  protected async submit(): Promise<void> {
    if (this.isSending) return;
    this.isSending = true;
    this.analyticsService.trackEvent({ action: 'feedback_issue_report_submit', properties: EVENT_PROPERTIES });
    await firstValueOrNull(this.reportIssueService.reportIssue(this.form.getRawValue().issueDescription));
    // The phone's own back button may have closed the page meanwhile
    if (!this.destroyRef.destroyed) await this.close();
  }

  private async close(): Promise<void> {
    // pop answers false when there is nothing to go back to, as after opening the page by its
    // address; then parentPage takes the place of the previous page.
    if (!(await this.navController.pop())) await this.navController.navigateBack(this.parentPage);
  }
}
