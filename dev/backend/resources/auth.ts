/*
 * Signs accounts up, logs them in, and changes passwords and confirmation. Logins by password, by
 * provider and by link all end in `login`, which picks what the client gets of an `Account`. Links
 * from e-mails are resolved by `readLink`, and passwords chosen at sign-up or reset have to pass
 * `checkPassword`. Changes are made on the account object itself, so later requests see them.
 */
import { findAccountByEmail, signUp, type Account } from '../accounts.ts';
import { ApiError, readBody, type Json, type Route } from '../api.ts';

const COMMON = ['123456', 'password', 'qwerty', 'passwort', 'football'];

/** The server's objections to a password, in its own words. */
export function checkPassword(password: string, email: string): string[] {
  // A test that finds nothing wrong leaves `false`, which the filter removes, so an empty list
  // means that the password is accepted. Several objections can come together: `123456` is too
  // short, too common and entirely numeric. The last test takes the part of the address before the
  // @, so `Anna2024x` is refused to somebody whose address begins with `anna@`.
  return [
    password.length === 0 && 'This field may not be blank.',
    password.length < 8 && 'This password is too short. It must contain at least 8 characters.',
    COMMON.some((word) => password.toLowerCase().startsWith(word)) && 'This password is too common.',
    /^\d+$/.test(password) && 'This password is entirely numeric.',
    password.toLowerCase().includes(email.replace(/@.*/, '').toLowerCase()) &&
      'The password is too similar to the email address.',
  ].filter((message) => message !== false);
}

/**
 * Naming the fields one by one keeps the rest of the account, its password included, out of the
 * response.
 */
const login = ({ id, token, user }: Account) => ({ id, token, language: user['language'] });

/** Links in e-mails carry "uid", the account's e-mail address here, and the token "valid". */
function readLink(values: { token?: unknown; uid?: unknown }): Account {
  const account = findAccountByEmail(values.uid);
  // An unknown account and a wrong token give the same error. Its key is that of the password
  // form, also when a magic link or a confirmation fails.
  if (!account || values.token !== 'valid') throw new ApiError(400, { new_password2: ['Invalid value'] });
  return account;
}

/**
 * Fields that sign-up by e-mail and sign-up by provider have in common.
 */
const SIGN_UP = ['language', 'platform', 'ref_id_inviter', 'target_market'] as const;

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'api-token-auth/',
    version: '1.1',
    token: 'never',
    answer: ({ body }) => {
      const { username, password } = readBody(
        body,
        ['username', 'password', 'platform'],
        ['studygroup_token', 'amplitude_device_id'],
      );
      const account = findAccountByEmail(username);
      // A failed login is no `ApiError` but an ordinary result with an `error_code`, the same for
      // an unknown address and a wrong password.
      return account?.password === password ? login(account as Account) : { error_code: '001' };
    },
  },
  {
    method: 'POST',
    path: 'users/',
    token: 'never',
    answer: ({ body }) => {
      const { email, password, language, target_market } = readBody(
        body,
        ['email', 'password', 'skip_email_password', ...SIGN_UP],
        ['tracking_number', 'studygroup_token'],
      );
      // This comes before the password is checked, so a taken address is reported even if the
      // password is bad too. `signUp` runs only after both checks.
      if (findAccountByEmail(email)) throw new ApiError(400, { user: ['Already exists'] });
      const errors = checkPassword(String(password), String(email));
      if (errors.length) throw new ApiError(400, { errors });
      const { id, token } = signUp(String(email), String(password), { language, target_market });
      return { id, token };
    },
  },
  {
    method: 'POST',
    path: 'social/:provider/',
    token: 'never',
    answer: ({ params, body }) => {
      const { access_token, language, target_market } = readBody(
        body,
        ['access_token', 'image', ...SIGN_UP],
        ['tracking_number', 'studygroup_token'],
      );
      // The provider's token stands for the person: the same one gets the same account
      const email = `${access_token}@${params['provider']}.example.org`;
      // The search has to come before `signUp`, because its result also decides `new_user`.
      const known = findAccountByEmail(email);
      return { ...login(known ?? signUp(email, '', { language, target_market })), new_user: !known };
    },
  },
  {
    method: 'POST',
    path: 'password-reset/',
    token: 'never',
    answer: ({ body }) => void readBody(body, ['email']),
  },
  {
    method: 'POST',
    path: 'password-reset/confirm/',
    token: 'never',
    answer: ({ query, body }) => {
      // The link's values stand in the query, the new password in the body. The account is needed
      // first, since the password is compared with its address.
      const account = readLink(Object.fromEntries(query));
      const password = String(readBody(body, ['new_password']).new_password);
      const errors = checkPassword(password, account.email);
      if (errors.length) throw new ApiError(400, { new_password2: errors });
      // Reached only without objections, so a refused password leaves the old one in force.
      account.password = password;
    },
  },
  {
    method: 'POST',
    path: 'send-magic-link/',
    token: 'never',
    answer: ({ body }) => void readBody(body, ['email', 'source', 'target']),
  },
  {
    method: 'POST',
    path: 'use-magic-link/',
    token: 'never',
    answer: ({ body }) => login(readLink(readBody(body, ['token', 'uid']))),
  },
  {
    method: 'POST',
    path: 'email-confirmation/',
    token: 'never',
    answer: ({ query }) => {
      const account = readLink(Object.fromEntries(query));
      // The user record is replaced by a changed copy; whoever still holds the old object does not
      // see the confirmation.
      account.user = { ...account.user, email_confirmed: true } satisfies Json;
      return login(account);
    },
  },
  {
    method: 'POST',
    path: 'resolve_url/',
    token: 'never',
    // The address goes back as it came; nothing is looked up.
    answer: ({ body }) => ({ url: readBody(body, ['url']).url }),
  },
  {
    method: 'POST',
    path: 'fast-login/',
    // Only the length counts, and `String` lets a six-digit number pass like a text. A wrong code
    // gives an ordinary result with `errors`.
    answer: ({ body }) => (String(readBody(body, ['code']).code).length === 6 ? {} : { errors: ['Invalid code'] }),
  },
];
