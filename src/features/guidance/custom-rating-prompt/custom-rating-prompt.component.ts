/*
 * Leads through a short dialog whose current page is held in the `view` signal. It starts with the
 * question whether the app is liked: a yes leads to the rating page and from there to the store, a
 * no to a form for improvements. The text goes to the delegate that the opener supplies, and only
 * a successful answer leads to the thanks page. Both answers, the way to the store and a
 * successful sending are tracked.
 */
import { Component, ElementRef, inject, input, signal } from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Observable } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';

const FeedbackView = { QUESTION: 0, RATING: 1, IMPROVEMENT: 2, THANKS: 3 } as const;
type FeedbackView = (typeof FeedbackView)[keyof typeof FeedbackView];

/** Who sends what could be better. */
export interface FeedbackDelegate {
  /**
   * A value from the observable leads to the thanks page, and an error keeps the form open.
   */
  sendFeedback(request: { readonly message: string }): Observable<unknown>;
}

/** Sends those who like the app to its store, and asks the others what to improve. */
@Component({
  selector: 'app-custom-rating-prompt',
  imports: [
    ButtonComponent,
    FormFieldComponent,
    IconButtonComponent,
    InputDirective,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './custom-rating-prompt.component.html',
  styleUrl: './custom-rating-prompt.component.css',
})
export class CustomRatingPromptComponent {
  readonly delegate = input.required<FeedbackDelegate>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly utilsService = inject(UtilsService);

  /**
   * Templates see only members of their class, so the constant is repeated as one.
   */
  protected readonly FeedbackView = FeedbackView;
  protected readonly isIOS = inject(PlatformService).isIOS;
  protected readonly view = signal<FeedbackView>(FeedbackView.QUESTION);
  /**
   * Non-nullable, so that `value` stays a string even after a reset, as the message requires.
   */
  protected readonly improvement = new FormControl('', { nonNullable: true });

  protected answer(isLiked: boolean): void {
    this.track(isLiked ? 'like' : 'dislike');
    this.view.set(isLiked ? FeedbackView.RATING : FeedbackView.IMPROVEMENT);
  }
  protected rate(): void {
    this.track('open_store');
    this.utilsService.goToRespectiveAppStore();
    this.close();
  }
  protected send(): void {
    // Passed as a function, so the delegate is asked only when whileLoading calls it.
    this.loadingService
      .whileLoading(() => this.delegate().sendFeedback({ message: this.improvement.value }))
      .subscribe({
        next: () => {
          this.track('send_feedback');
          this.view.set(FeedbackView.THANKS);
        },
        error: (error: unknown) => {
          this.loggerService.warn('Feedback was not sent', error);
          // What was written stays for another try
          void this.customDialogService.showAlertMessage('FEEDBACK.ERROR');
        },
      });
  }
  /**
   * Looks up the popover around the component when it is needed; outside of one nothing happens.
   */
  protected close(): void {
    void this.host.nativeElement.closest('ion-popover')?.dismiss();
  }

  /**
   * Puts one prefix before the name of the step: 'like' becomes custom_rating_promt_like.
   */
  private track(event: string): void {
    this.analyticsService.trackEvent({ action: `custom_rating_promt_${event}` });
  }
}
