/*
 * Builds a form group from the controls that it is given, depending on `authAction`: login has
 * e-mail and password, sign-up adds the confirmation, and changing a password leaves the e-mail
 * out. `ngOnInit` assembles the group and then copies its state into signals at each form event,
 * from which the computed values for the template follow. A password error from outside enters
 * through an effect as an error of the control and so takes the same path. A submit emits the
 * values if the group is valid.
 */
import { Component, DestroyRef, OnInit, computed, effect, inject, input, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroup, ReactiveFormsModule, ValidationErrors, Validators } from '@angular/forms';
import { Keyboard } from '@capacitor/keyboard';
import { startWith } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { AuthAction } from './auth-action';
import { AuthenticationFormBaseDirective } from './authentication-form-base.directive';
import {
  PasswordError,
  TextControl,
  createEmailControl,
  createPasswordControl,
  createTextControl,
  repeats,
} from './password-rules';

/**
 * Actions without an entry fall back to the sign-up title.
 */
const SubmitButtonTranslationKeys: Partial<Record<AuthAction, string>> = {
  [AuthAction.LOGIN]: 'AUTH.LOGIN.TITLE',
  [AuthAction.CHANGE_PASSWORD]: 'GLOBAL.CONTINUE',
};

/** Checks and submits what stands in the fields that its slots hold, and says what a new password still needs. */
@Component({
  selector: 'app-authentication-form-shared',
  imports: [ButtonComponent, ReactiveFormsModule, TranslatePipe],
  templateUrl: './authentication-form-shared.component.html',
  styleUrl: './authentication-form-shared.component.css',
})
export class AuthenticationFormSharedComponent extends AuthenticationFormBaseDirective implements OnInit {
  readonly emailFormControl = input(createEmailControl());
  readonly passwordFormControl = input(createPasswordControl());
  readonly passwordConfirmationFormControl = input(createTextControl());

  /**
   * Starts empty, and its controls are optional, because `authAction` decides in `ngOnInit` which
   * of them belong to it.
   */
  protected readonly form = new FormGroup<{
    email?: TextControl;
    password?: TextControl;
    passwordConfirmation?: TextControl;
  }>({});
  protected readonly submitButtonTranslationKey = computed(
    () => SubmitButtonTranslationKeys[this.authAction()] ?? 'AUTH.SIGN_UP.TITLE',
  );
  /** For a password that is chosen now, and so also repeated. */
  protected readonly showPasswordCriteria = computed(() => this.authAction() !== AuthAction.LOGIN);

  // Copies of the form's state, which is no signal
  protected readonly isValid = signal(false);
  protected readonly isPasswordTouched = signal(false);
  /**
   * Empty means that no rule is broken, so the criteria below read a missing name as a rule that
   * is met.
   */
  private readonly passwordErrors = signal<ValidationErrors>({});

  /**
   * Angular's `minLength` does not object to an empty value, so `required` has to count too: ''
   * breaks `required`, 'abc 7' breaks `minlength`, and both are too short.
   */
  protected readonly isPasswordLongEnough = computed(
    () => !(PasswordError.MIN_LENGTH in this.passwordErrors() || PasswordError.REQUIRED in this.passwordErrors()),
  );
  protected readonly hasPasswordLetters = computed(() => !(PasswordError.NO_LETTER in this.passwordErrors()));
  protected readonly hasPasswordNumberOrSymbol = computed(
    () => !(PasswordError.NO_NUMBER_OR_SYMBOL in this.passwordErrors()),
  );
  protected readonly passwordCriteria = computed(() => [
    { translationKey: 'AUTH.PASSWORD_SHARED.PASSWORD_LENGTH', isMet: this.isPasswordLongEnough() },
    { translationKey: 'AUTH.PASSWORD_SHARED.PASSWORD_LETTER', isMet: this.hasPasswordLetters() },
    { translationKey: 'AUTH.PASSWORD_SHARED.PASSWORD_SYMBOL_OR_NUMBER', isMet: this.hasPasswordNumberOrSymbol() },
  ]);

  private readonly platformService = inject(PlatformService);
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    super();
    // Runs again when the key changes, not when the same key is set twice. `setErrors` replaces
    // all errors of the control, so the form becomes invalid while the three criteria read as met.
    // `untracked` keeps signals that are read on the way from becoming triggers of this effect.
    effect(() => {
      const custom = this.customPasswordErrorTranslationKey();
      // Stays until the password changes and its own rules are checked again
      if (custom) untracked(() => this.passwordFormControl().setErrors({ custom }));
    });
  }

  /**
   * The inputs have no values from the parent in the constructor yet, so the group is put together
   * here.
   */
  ngOnInit(): void {
    const password = this.passwordFormControl();
    if (this.authAction() !== AuthAction.CHANGE_PASSWORD) this.form.setControl('email', this.emailFormControl());
    this.form.setControl('password', password);
    if (this.authAction() === AuthAction.LOGIN) {
      // It may be older than the rules
      password.setValidators(Validators.required);
      // New validators do not check by themselves: until the next change the control would keep
      // errors such as `noLetter` from the rules for a new password.
      password.updateValueAndValidity();
    } else this.addConfirmation(password);

    // The group's events include those of its controls. `startWith` copies the state once at the
    // start; otherwise an untouched empty password would show all criteria as met.
    this.form.events.pipe(startWith(undefined), takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      this.isValid.set(this.form.valid);
      this.isPasswordTouched.set(password.touched);
      this.passwordErrors.set(password.errors ?? {});
    });
  }

  onPasswordBlur(): void {
    const { password, passwordConfirmation } = this.form.controls;
    // A confirmation that has not been left yet is not held against the user. With '' and 'x',
    // leaving the password reports its three broken rules; leaving the confirmation then adds
    // `noMatch`.
    const errors = { ...password?.errors, ...(passwordConfirmation?.touched && passwordConfirmation.errors) };
    if (Object.keys(errors).length) this.invalidPasswordBlur.emit(Object.keys(errors));
  }

  openForgotPassword(): void {
    // Passed on unchecked, so it can be empty or half an address.
    this.forgotPassword.emit(this.emailFormControl().value);
  }

  protected onSubmit(event: Event): void {
    event.preventDefault();
    // Hiding the keyboard is a nicety: if it fails, the submit goes on and no unhandled rejection
    // is left.
    if (this.platformService.isDevice) void Keyboard.hide().catch(() => undefined);
    // The defaults stand in for controls that this action does not have, so listeners get three
    // strings in each case.
    const { email = '', password = '', passwordConfirmation = '' } = this.form.getRawValue();
    // Checked here as well, since a submit event can arrive while the form is still incomplete.
    if (this.form.valid) this.authSubmit.emit({ email, password, passwordConfirmation });
  }

  private addConfirmation(password: TextControl): void {
    const confirmation = this.passwordConfirmationFormControl();
    confirmation.setValidators(repeats(password));
    this.form.setControl('passwordConfirmation', confirmation);
    // A control checks itself when its own value changes, but this rule also depends on the
    // password. After 'flashcards1' and 'flashcards2', correcting the password to 'flashcards2'
    // would otherwise leave `noMatch` standing.
    password.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => confirmation.updateValueAndValidity());
  }
}
