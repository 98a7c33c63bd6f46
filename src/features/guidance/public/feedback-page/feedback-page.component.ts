/*
 * Collects a star rating and an optional message, sends the message, and may then lead a satisfied
 * user to a store review. Sending runs in a fixed order: the request, the thanks, then either
 * closing or the review question. A failed request shows an error instead and leaves the page open
 * for another try. The rating and the text are signals, from which the permission to send is
 * derived. The same component works as a routed page and as a modal, which differ in how they
 * close and where the subject may come from.
 */
import { Component, DestroyRef, ElementRef, computed, inject, input, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { registerPlugin } from '@capacitor/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { firstValueFrom } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { FormFieldComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';
import { StarRatingComponent } from '@/ui/widgets/star-rating/star-rating.component';
import { FeedbackService } from '../feedback.service';

/**
 * Imports the review plug-in only when a review is first requested, so opening the page does not
 * load it.
 */
const loadReview = async () => {
  const { AppReview } = await import('@capawesome/capacitor-app-review');
  // Not the plug-in itself, which a promise would take for another promise
  return { requestReview: () => AppReview.requestReview() };
};
const RateApp = registerPlugin<{ requestReview(): Promise<void> }>('RateApp', { android: loadReview, ios: loadReview });
/** Who likes the app this much need not say why, and may tell others. */
const GOOD_RATING = 4;

/** Stars and a message for the makers: a page of the profile, or a modal over what the message is about. */
@Component({
  selector: 'app-feedback-page',
  imports: [
    ButtonComponent,
    FormFieldComponent,
    IconButtonComponent,
    InputDirective,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ReactiveFormsModule,
    StarRatingComponent,
    TranslatePipe,
  ],
  templateUrl: './feedback-page.component.html',
  styleUrl: './feedback-page.component.css',
})
export class FeedbackPageComponent {
  /**
   * The defaults suit the routed page; whoever opens the page as a modal has to set this, since it
   * decides how `leave` closes it.
   */
  readonly isOpenedAsModal = input(false);
  readonly shouldTriggerAppStoreRating = input(true);
  /** What the feedback is about; the address may name it, too. */
  readonly subject = input<string>();
  /** For analytics: where the user was. */
  readonly eventSource = input<string>();
  readonly additionalFeedbackProperties = input<Readonly<Record<string, unknown>>>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly feedbackService = inject(FeedbackService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly platformModalService = inject(PlatformModalService);
  private readonly platformService = inject(PlatformService);
  private readonly route = inject(ActivatedRoute);
  private readonly destroyRef = inject(DestroyRef);
  /**
   * Reads the host element instead of the directive, because `ionViewDidEnter` needs something it
   * can focus.
   */
  private readonly textField = viewChild.required<unknown, ElementRef<HTMLElement>>(InputDirective, {
    read: ElementRef,
  });

  protected readonly feedback = new FormControl('', { nonNullable: true });
  /**
   * A signal, so that `canSend` is recomputed while the user types. `valueChanges` does not emit
   * the starting value, hence the explicit empty one.
   */
  private readonly text = toSignal(this.feedback.valueChanges, { initialValue: '' });
  /**
   * 0 means that no star has been chosen yet.
   */
  protected readonly rating = signal(0);
  /**
   * 4 stars suffice without a text. 3 stars need one: with an empty text the result is false, with
   * "too slow" it is true. With 0 stars a text alone is not enough.
   */
  protected readonly canSend = computed(() => this.rating() >= GOOD_RATING || (this.rating() > 0 && !!this.text()));
  private isSent = false;

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    this.analyticsService.trackPageView('Feedback');
    this.track('feedback_open');
    this.textField().nativeElement.focus();
  }

  protected rate(star: number): void {
    this.rating.set(star);
    this.track(`feedback_rate_star_${star}`);
  }

  protected async send(): Promise<void> {
    if (this.isSent || !this.canSend()) return;
    // Set before the first await, so that a second tap during the request returns at the check
    // above. It stays set after a success, which limits the page to one submission.
    this.isSent = true;
    try {
      await this.submit();
    } catch (error) {
      this.loggerService.error(error);
      // Lets the user send again; rating and text are still in place.
      this.isSent = false;
      await this.customDialogService.showAlertMessage('FEEDBACK.ERROR');
      return;
    }
    await this.customDialogService.showAlertMessage('FEEDBACK.THANKS');
    // 3 stars close the page here, and so do 5 stars if the opener has switched the store rating
    // off.
    if (this.rating() < GOOD_RATING || !this.shouldTriggerAppStoreRating()) return this.leave();
    await this.askForReview();
  }

  protected async leave(): Promise<void> {
    // Whatever lies below would close
    if (this.destroyRef.destroyed) return;
    if (this.isOpenedAsModal()) await this.platformModalService.dismiss();
    else await this.navigationService.goBack();
  }

  private async submit(): Promise<void> {
    // Read once, so that the event tracked at the end matches what was sent even if the text
    // changes meanwhile.
    const message = this.text();
    if (message) {
      // A subject given as input wins over the one in the address. With neither, the null from the
      // query parameters becomes undefined.
      const request = {
        message,
        subject: this.subject() ?? this.route.snapshot.queryParamMap.get('subject') ?? undefined,
        stars: this.rating(),
        additionalFeedbackProperties: this.additionalFeedbackProperties(),
      };
      // In a maintenance the request ends without a value, which rejects
      await firstValueFrom(this.loadingService.whileLoading(() => this.feedbackService.sendFeedback(request)));
    }
    // Reached only if the request succeeded or none was needed; a rejection goes straight to the
    // catch in `send`. A rating without a text is recorded by this event alone.
    this.track(message ? 'feedback_message_send' : 'feedback_rating');
  }

  /** On an iPhone the store's own dialog asks, above this page. */
  private async askForReview(): Promise<void> {
    const { isDevice, isIOS } = this.platformService;
    const isWanted = isIOS || (await this.wantsToReview());
    if (isWanted && isDevice) {
      // A failed review request is only logged, since the feedback itself has already been sent.
      await RateApp.requestReview().catch((error: unknown) => this.loggerService.warn('No review is possible:', error));
      if (isIOS) return;
    }
    await this.leave();
  }

  private wantsToReview(): Promise<boolean> {
    // Turns the dialog's two handlers into one awaitable answer; the promise of the dialog call
    // itself is not used.
    return new Promise((resolve) => {
      void this.customDialogService.showSimpleDialog({
        headingTranslationKey: 'FEEDBACK.STORE_REVIEW_HEADER',
        textTranslationKey: 'FEEDBACK.STORE_REVIEW_MESSAGE',
        confirmHandler: () => resolve(true),
        cancelHandler: () => resolve(false),
      });
    });
  }

  private track(action: string): void {
    this.analyticsService.trackEvent({ action, properties: { source: this.eventSource() } });
  }
}
