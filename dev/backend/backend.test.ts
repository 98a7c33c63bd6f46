/*
 * Checks the backend from outside, through real HTTP requests and WebSockets, against the one
 * server that the hooks in backend.testing.ts start and stop. The tests share that server but make
 * their own accounts, and changes and rules belong to an account, so no test depends on what
 * another has done. Requests go through call, while control sets up what a client could not, such
 * as a forced status or a frame.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import { address, call, control, createAccount, type Call } from './backend.testing.ts';

test('a client that calls wrongly is refused, and told why', async () => {
  // Mocked on the module's mock and not on the test's own context, so console.warn stays silent
  // for the later tests too.
  mock.method(console, 'warn', () => undefined);
  const { id, token } = await createAccount();
  // Path, request, expected status, and a pattern for the reason given in the client-mistake
  // header.
  const mistakes: [string, Call, number, RegExp][] = [
    ['studysets', { token }, 404, /must end with/],
    [`users/${id}/`, { token }, 406, /speaks 2\.0/],
    ['studysets/', { token, version: '2.1' }, 406, /speaks none/],
    ['users/1/', { token, version: '2.0' }, 403, /users\/1/],
    ['status/', { token }, 400, /with a token/],
    [`users/${id}/`, { token, version: '2.0', method: 'PATCH', body: { classLevel: 9 } }, 400, /holds classLevel/],
    ['studysets/', { token, method: 'POST', body: { name: 'Art' } }, 400, /lacks colorId, shared/],
    ['studysets/', { token, headers: { Version: '' } }, 400, /"Version"/],
    ['studysets/90/', { token, method: 'PATCH', body: { name: 'Mine' } }, 400, /holds name/],
    ['studysets/90/', { token, method: 'DELETE' }, 403, /no member/],
    ['studysets/20/flashcards/20002/', { token, method: 'DELETE', body: { id: 20002 } }, 403, /Somebody else wrote/],
    ['maintenance.json', { token }, 400, /must not see the token/],
  ];
  for (const [path, options, status, reason] of mistakes) {
    const response = await call(path, options);
    assert.equal(response.status, status, path);
    // The header arrives percent-encoded. If it is absent, the empty text matches none of the
    // patterns, so a refusal without a reason fails here.
    assert.match(decodeURIComponent(response.headers.get('client-mistake') ?? ''), reason);
  }
  // Without options call sends no Authorization header, which must give 401.
  assert.equal((await call('studysets/')).status, 401);
});

test('what one account changes, no other sees', async () => {
  const [mia, other] = [await createAccount(), await createAccount()];
  await call('studysets/10/', { ...mia, method: 'DELETE' });
  assert.equal((await call('studysets/10/', mia)).status, 404);
  assert.equal((await call('studysets/11/', mia)).status, 404);
  assert.equal((await call('studysets/10/', other)).status, 200);
});

test('the counts of every studyset fit its cards, also after a rating', async () => {
  const account = await createAccount('oliver');
  type Studyset = Record<string, number>;
  const { results } = (await (await call('studysets/', account)).json()) as { results: Studyset[] };
  // Without this an empty list would pass, as the loop below would check nothing.
  assert.ok(results.length > 5);
  for (const { id, ...studyset } of results) {
    const cards = (await (await call(`studysets/${id}/flashcard-skeletons/`, account)).json()) as { state: number }[];
    assert.equal(studyset['flashcard_count'], cards.length);
    assert.equal(studyset['flashcard_good_count'], cards.filter(({ state }) => state === 2).length);
  }
  // Comes from the list fetched before the rating. The last line expects exactly one more bad
  // card, so card 110000 must not be rated bad in the account's initial data.
  const before = results.find(({ id }) => id === 110);
  await call('studysets/110/flashcards/110000/', { ...account, method: 'PATCH', body: { state: 0 } });
  const after = (await (await call('studysets/110/', account)).json()) as Studyset;
  assert.equal(after['flashcard_bad_count'], (before?.['flashcard_bad_count'] ?? 0) + 1);
});

test('a rule changes the answer for one account, as often as it says', async () => {
  const [mia, other] = [await createAccount(), await createAccount()];
  await control('rules', { path: 'studysets/:id/', token: mia.token, times: 1, status: 503 });
  // The other account asks first, to show that its request neither meets the rule nor uses up its
  // single time.
  assert.equal((await call('studysets/10/', other)).status, 200);
  assert.equal((await call('studysets/10/', mia)).status, 503);
  assert.equal((await call('studysets/10/', mia)).status, 200);
});

test('a frame reaches only the account that has logged in on its socket', async () => {
  const [mia, other] = [await createAccount(), await createAccount()];
  const frames: string[] = [];
  for (const { token } of [mia, other]) {
    const socket = new WebSocket(address('socket/ws').replace('http', 'ws'));
    await new Promise((resolve) => socket.addEventListener('open', resolve));
    socket.addEventListener('message', ({ data }) => frames.push(`${token}: ${data}`));
    socket.send(JSON.stringify({ type: 'login', data: { token } }));
  }
  const frame = { type: 'task', data: { id: 1 } };
  // The test gets no sign that the login has been handled, so it sends the frame again until one
  // arrives. Several copies may come, which is why the check below looks at every line and not at
  // their number.
  while (!frames.length) await control(`frames?token=${mia.token}`, frame);
  assert.ok(frames.every((line) => line === `${mia.token}: ${JSON.stringify(frame)}`));
});
