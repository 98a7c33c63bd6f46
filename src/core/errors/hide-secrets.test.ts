/*
 * Runs `hideSecrets` over records, texts and errors and compares the result with what may be
 * logged. Records are judged by the names of their keys, texts by patterns, so both kinds stand in
 * one table.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { hideSecrets } from './hide-secrets';

// A hidden value in a text runs to the next blank, quote or `&`, so the comma after "abc" goes
// with it. In JSON the quotes around the value go too.
it.each([
  [
    { id: 1, token: 'abc' },
    { id: 1, token: '…' },
  ],
  [{ user: { new_password: 'abc' } }, { user: { new_password: '…' } }],
  [[{ Authorization: 'Token abc' }], [{ Authorization: '…' }]],
  ['Authorization: Token abc, then', 'Authorization: Token … then'],
  ['/change-password?token=abc&uid=5&x=1', '/change-password?token=…&uid=…&x=1'],
  ['https://files.example/a.pdf?X-Amz-Signature=abc', 'https://files.example/a.pdf?X-Amz-Signature=…'],
  ['{"id":1,"token":"abc"}', '{"id":1,"token":…}'],
  ['{"password":"a\\"bc"}', '{"password":…}'],
  ['Unexpected end of {"token":"abc', 'Unexpected end of {"token":…'],
  ['tokens are left alone', 'tokens are left alone'],
])('%j is logged as %j', (value, logged) => {
  expect(hideSecrets(value)).toEqual(logged);
});

it('copes with a record that holds itself', () => {
  const record: Record<string, unknown> = { token: 'abc' };
  record['self'] = record;
  expect(hideSecrets(record)).toMatchObject({ token: '…' });
});

it('hides what errors and failed requests tell of an address', () => {
  const url = '/email-confirmation/?token=abc';
  const error = hideSecrets(new Error(`Failed: ${url}`));
  expect(
    [error.message, error.stack, JSON.stringify(hideSecrets(new HttpErrorResponse({ url })))].join(),
  ).not.toContain('abc');
  // "token" without a value after it matches nothing, so the same instance comes back and stays a
  // `TypeError`.
  const harmless = new TypeError('Unexpected token');
  expect(hideSecrets(harmless)).toBe(harmless);
});
