/*
 * Owns the three controls and offers their errors as signals for display. All three exist whatever
 * the action is; which of them count is settled in `AuthenticationFormSharedComponent`. The e-mail
 * address is taken from `EmailDraftService` at the start and written back at each change, so a
 * form that is created later begins with it.
 */
import { Component, Signal, inject } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl, ReactiveFormsModule, ValidationErrors } from '@angular/forms';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ErrorComponent } from '@/ui/kit/form-field/error.component';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SuffixComponent } from '@/ui/kit/form-field/suffix.component';
import { PasswordRevealComponent } from '@/ui/kit/password-reveal/password-reveal.component';
import { AuthenticationFormBaseDirective } from './authentication-form-base.directive';
import { AuthenticationFormSharedComponent } from './authentication-form-shared.component';
import { EmailDraftService } from './email-draft.service';
import { createEmailControl, createPasswordControl, createTextControl } from './password-rules';

/** The app's one form for an e-mail address and a password: to log in, to sign up, or to choose a new password. */
@Component({
  selector: 'app-authentication-form',
  imports: [
    AuthenticationFormSharedComponent,
    ErrorComponent,
    FormFieldComponent,
    InputDirective,
    LabelComponent,
    LinkButtonComponent,
    PasswordRevealComponent,
    ReactiveFormsModule,
    SuffixComponent,
    TranslatePipe,
  ],
  templateUrl: './authentication-form.component.html',
  styleUrl: './authentication-form.component.css',
})
export class AuthenticationFormComponent extends AuthenticationFormBaseDirective {
  protected readonly email = createEmailControl();
  protected readonly password = createPasswordControl();
  protected readonly passwordConfirmation = createTextControl();

  /**
   * Created before the constructor's body runs, so the draft that is filled in there already
   * updates these signals.
   */
  protected readonly emailErrors = errorsOf(this.email);
  protected readonly passwordErrors = errorsOf(this.password);
  protected readonly confirmationErrors = errorsOf(this.passwordConfirmation);

  constructor() {
    super();
    const emailDraftService = inject(EmailDraftService);
    // Fills in the draft before the subscription below starts to write back.
    this.email.setValue(emailDraftService.email);
    this.email.valueChanges.pipe(takeUntilDestroyed()).subscribe((email) => (emailDraftService.email = email));
  }
}

/** Forms are no signals. */
function errorsOf(control: AbstractControl): Signal<ValidationErrors | null> {
  // `events` reports changes of status and touch as well as of value, so errors that were set by
  // hand with `setErrors` arrive too. `toSignal` needs an injection context, which the field
  // initialisers provide.
  return toSignal(control.events.pipe(map(() => control.errors)), { initialValue: control.errors });
}
