/*
 * Shows the page for signing up with email and password, and turns a failed attempt into a message
 * and an analytics event. The form emits a submission, onSubmit passes it to LoginSignupService,
 * and the errors which that service doesn't settle itself come back to showError. An objection
 * listed in FieldErrors goes through a signal back into the form, while other errors open a
 * generic dialog. There is no success branch, as the service leads the new user on into the app.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { AnalyticsEvent, EventProperties } from '@/core/analytics/analytics-event';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { AuthFormValue } from '../authentication-form/authentication-form-base.directive';
import { AuthenticationFormComponent } from '../authentication-form/authentication-form.component';
import { AuthErrorKey, isBackendPasswordError, mapPasswordErrorToKey } from '../authentication-form/password-messages';
import { PasswordError } from '../authentication-form/password-rules';
import { TermsAndConditionsComponent } from '../terms-and-conditions/terms-and-conditions.component';
import { LoginSignupService } from '../login-signup.service';
import { backendBody } from '../auth-errors';

/** Objections that the user reads below the password, and what analytics call them. */
const FieldErrors: Partial<Record<AuthErrorKey, string>> = {
  [AuthErrorKey.PASSWORD_TOO_EASY_TO_GUESS]: 'too_common',
  [AuthErrorKey.PASSWORD_TOO_SIMILAR_TO_USERNAME]: 'too_similar_to_email',
};

@Component({
  selector: 'app-email-signup',
  imports: [AuthenticationFormComponent, FullscreenComponent, TermsAndConditionsComponent, TranslatePipe],
  template: `
    <app-fullscreen isBranded canGoBack scrollable [showHeaderCircle]="false" [hasSubtitle]="false">
      <span title>{{ 'AUTH.SIGN_UP_WITH_EMAIL' | translate }}</span>
      <app-authentication-form
        content
        [customPasswordErrorTranslationKey]="passwordErrorTranslationKey()"
        (authSubmit)="onSubmit($event)"
        (invalidPasswordBlur)="onInvalidPasswordBlur($event)"
      />
      <app-terms-and-conditions footer />
    </app-fullscreen>
  `,
  // Room for the keyboard
  styles: 'app-fullscreen { --header-min-height: 0; }',
})
export class EmailSignupComponent {
  /**
   * Holds undefined or a key of FieldErrors; showError keeps other keys out.
   */
  protected readonly passwordErrorTranslationKey = signal<AuthErrorKey | undefined>(undefined);

  private readonly loginSignupService = inject(LoginSignupService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly destroyRef = inject(DestroyRef);

  /** Called by Ionic each time the page has become visible. */
  ionViewDidEnter(): void {
    this.track(AnalyticsEvent.SIGNUP_SET_PASSWORD_OPEN);
  }

  /**
   * An empty password counts as too short as well: with REQUIRED as the only error, lengthWarning
   * and valueRequired are true and the other three false.
   */
  protected onInvalidPasswordBlur(errors: readonly string[]): void {
    const valueRequired = errors.includes(PasswordError.REQUIRED);
    this.track('signup_set_password_criteria_warn_show', {
      lengthWarning: valueRequired || errors.includes(PasswordError.MIN_LENGTH),
      valueRequired,
      noLetterWarning: errors.includes(PasswordError.NO_LETTER),
      noNumberOrSymbolWarning: errors.includes(PasswordError.NO_NUMBER_OR_SYMBOL),
      noMatch: errors.includes(PasswordError.NO_MATCH),
    });
  }

  protected onSubmit({ email, password }: AuthFormValue): void {
    // Takes away the objection to the previous attempt. It also makes the same objection count as
    // a change when it comes again, since a signal ignores a value equal to its current one.
    this.passwordErrorTranslationKey.set(undefined);
    this.track('signup_set_password_submit_click');
    // Goes on when the browser's back button leaves the page: the account may be there already, and needs its login
    this.loginSignupService.signUp(email, password).subscribe({ error: (error: unknown) => this.showError(error) });
  }

  private showError(error: unknown): void {
    // False for errors that aren't about the password, otherwise what the backend's list maps to,
    // which may be a key that FieldErrors lacks. Both leave passworderrortype falsy and end in the
    // generic dialog.
    const key = isBackendPasswordError(error) && mapPasswordErrorToKey(backendBody(error)?.['errors']);
    const passworderrortype = key && FieldErrors[key];
    if (passworderrortype) {
      this.passwordErrorTranslationKey.set(key);
      // Once the page is gone, no form is left to show the signal's text, so the dialog says it
      // instead.
      if (this.destroyRef.destroyed) void this.customDialogService.showAlertMessage(key);
      this.track('signup_set_password_error', { passworderrortype });
    } else {
      this.track('signup_set_password_error');
      void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
    }
  }

  private track(action: string, properties?: EventProperties): void {
    this.analyticsService.trackEvent({ action, properties });
  }
}
