import { Directive, input, output } from '@angular/core';
import { AuthAction } from './auth-action';

/** What was typed; empty where the form has no such field. */
export interface AuthFormValue {
  readonly email: string;
  readonly password: string;
  readonly passwordConfirmation: string;
}

/** What the form shares with the frame around its fields. */
@Directive()
export abstract class AuthenticationFormBaseDirective {
  /** Read once, when the form starts. */
  readonly authAction = input<AuthAction>(AuthAction.SIGNUP);
  /** What the backend objects to in the password. Clear it before the next request, or the same objection won't show. */
  readonly customPasswordErrorTranslationKey = input<string>();

  readonly authSubmit = output<AuthFormValue>();
  /** The broken rules by their names, when one of the password fields has been left. */
  readonly invalidPasswordBlur = output<string[]>();
  /** With the e-mail address as far as it has been typed. */
  readonly forgotPassword = output<string>();

  protected readonly AuthAction = AuthAction;
}
