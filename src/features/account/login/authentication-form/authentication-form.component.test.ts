/*
 * Runs the whole form in the DOM, with its real child components and validators. `render` creates
 * it for one action and returns helpers that type, leave fields, submit and read what is shown,
 * together with arrays that collect the emitted values. The tests then check which fields an
 * action has, when errors appear and disappear, and what is reported.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { AuthAction } from './auth-action';
import { AuthenticationFormComponent } from './authentication-form.component';

async function render(authAction: AuthAction) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  const fixture = TestBed.createComponent(AuthenticationFormComponent);
  // Has to come before the first change detection, because the fields are chosen when the inner
  // form initialises.
  fixture.componentRef.setInput('authAction', authAction);
  fixture.autoDetectChanges();
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  // Collected once, in the order of the page; the helpers address the fields by this index.
  const fields = [...element.querySelectorAll('input')];
  const submitted: unknown[] = [];
  const reported: string[][] = [];
  fixture.componentInstance.authSubmit.subscribe((value) => submitted.push(value));
  fixture.componentInstance.invalidPasswordBlur.subscribe((errors) => reported.push(errors));
  return {
    submitted,
    reported,
    fields,
    // Fills the fields from the first on and leaves the others as they are, so two texts at
    // sign-up change the e-mail and the password but not the confirmation. Typing does not mark a
    // field as left.
    type: async (...texts: string[]) => {
      texts.forEach((text, index) => {
        const field = fields[index] as HTMLInputElement;
        field.value = text;
        field.dispatchEvent(new Event('input'));
      });
      await fixture.whenStable();
    },
    leave: async (index: number) => {
      fields[index]?.dispatchEvent(new Event('blur'));
      await fixture.whenStable();
    },
    submit: () => element.querySelector('form')?.dispatchEvent(new Event('submit', { cancelable: true })),
    // Plays the part of the parent, which hands in the backend's objection as a translation key.
    object: async (key: string | undefined) => {
      fixture.componentRef.setInput('customPasswordErrorTranslationKey', key);
      await fixture.whenStable();
    },
    // A missing button gives undefined, which does not equal false, and so counts as not being
    // able to submit.
    canSubmit: () => element.querySelector<HTMLButtonElement>('[type=submit]')?.disabled === false,
    errors: () => [...element.querySelectorAll('ui-error')].map((error) => error.textContent),
    metCriteria: () => element.querySelectorAll('[aria-checked=true]').length,
  };
}

const email = 'lea@example.org';

// The number of texts is also the number of fields expected. A login accepts 'x', because the
// rules for new passwords do not apply to it.
it.each<[AuthAction, texts: string[], submitted: object]>([
  [AuthAction.LOGIN, [email, 'x'], { email, password: 'x', passwordConfirmation: '' }],
  [
    AuthAction.SIGNUP,
    [email, 'flashcards1', 'flashcards1'],
    { email, password: 'flashcards1', passwordConfirmation: 'flashcards1' },
  ],
  [
    AuthAction.CHANGE_PASSWORD,
    ['flashcards1', 'flashcards1'],
    { email: '', password: 'flashcards1', passwordConfirmation: 'flashcards1' },
  ],
])('to %s it has the fields for %j and submits them', async (action, texts, value) => {
  const form = await render(action);
  expect(form.fields.length).toBe(texts.length);
  // The form is still empty here: the submit event arrives, but nothing may be emitted.
  form.submit();
  expect(form.submitted).toEqual([]);
  await form.type(...texts);
  expect(form.canSubmit()).toBe(true);
  form.submit();
  expect(form.submitted).toEqual([value]);
});

it('says that the passwords differ until either of them is corrected', async () => {
  const form = await render(AuthAction.SIGNUP);
  await form.type(email, 'flashcards1', 'flashcards2');
  expect(form.errors()).toEqual([]);
  await form.leave(2);
  expect(form.errors()).toEqual(['AUTH.ERRORS.PASSWORDS_DONT_MATCH']);
  expect(form.canSubmit()).toBe(false);
  // Corrects the password alone. The confirmation has to be checked again without having been
  // touched.
  await form.type(email, 'flashcards2');
  expect(form.errors()).toEqual([]);
  expect(form.canSubmit()).toBe(true);
});

it('reports the broken rules of password fields that were left', async () => {
  const form = await render(AuthAction.SIGNUP);
  await form.type(email, '', 'x');
  await form.leave(1);
  await form.leave(2);
  // Now no rule is broken, so leaving the field adds nothing, and two reports remain.
  await form.type(email, 'flashcards1', 'flashcards1');
  await form.leave(2);
  // The names stand in the order of the validators in `createPasswordControl`.
  const ofPassword = ['required', 'noLetter', 'noNumberOrSymbol'];
  expect(form.reported).toEqual([ofPassword, [...ofPassword, 'noMatch']]);
});

it('shows an objection of the backend until the password changes, and the same one again', async () => {
  const form = await render(AuthAction.SIGNUP);
  const key = 'AUTH.ERRORS.PASSWORD_TOO_EASY_TO_GUESS';
  // The second round brings the same key for another password, which shows only if the key was
  // cleared in between.
  for (const password of ['flashcards1', 'flashcards2']) {
    await form.type(email, password, password);
    await form.leave(1);
    await form.object(undefined);
    await form.object(key);
    expect(form.errors()).toEqual([key]);
    // The objection has replaced the control's own errors: the form is blocked although all three
    // criteria are met.
    expect([form.canSubmit(), form.metCriteria()]).toEqual([false, 3]);
  }
  await form.type(email, 'flashcards3', 'flashcards3');
  expect(form.errors()).toEqual([]);
  expect(form.canSubmit()).toBe(true);
});
