/*
 * Follows four cards of a new studyset through learning, review and reset, with the API as the
 * only way in. After each stage the test compares which cards a session offers with the counts in
 * the studyset's record. Every stage starts from the state that the one before left behind, so the
 * steps cannot be reordered.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ask, control, createAccount } from './backend.testing.ts';

test('the server plans the repetitions: what is learned rests, and what was forgotten is due again', async () => {
  const { token } = await createAccount();
  const values = { cards: 4, spacedRepetition: true };
  const studyset = (await (await control(`studysets?token=${token}`, values)).json()) as number;
  const path = `studysets/${studyset}/`;
  const session = async (mode: string) => {
    // Hidden cards are not asked for.
    const flags = 's_bad=true&s_medium=true&s_good=true&s_unseen=true';
    const address = `${path}flashcards/?sr_mode=${mode}&quantity=20&all=true&order=created&${flags}`;
    const { results } = await ask<{ results: { id: number }[] }>(token, address, { version: '2.1' });
    return results.map(({ id }) => id);
  };
  const counts = async () => {
    const { unlearned_count, learned_count, relearning_count, repetition_count } = await ask(token, path);
    return [unlearned_count, learned_count, relearning_count, repetition_count];
  };
  const rate = (id: number | undefined, state: number, first_learned = false) =>
    ask<{ state: number; time_to_answer: number }>(token, `${path}flashcards/${id}/`, {
      method: 'PATCH',
      body: { state, time_to_answer: '00:01:05', first_learned },
    });

  const [first, second, third, fourth] = await session('learn');
  assert.deepEqual(await counts(), [4, 0, 0, 0]);
  await rate(first, 4);
  await rate(first, 7);
  // Only this third rating carries first_learned. The answer gives the state as 2, which is GOOD,
  // and the time 00:01:05 as 65 seconds.
  const { state, time_to_answer } = await rate(first, 7, true);
  assert.deepEqual([state, time_to_answer], [2, 65]);
  await rate(second, 6, true);
  // State 3 hides the card, which takes it out of the session and out of the unlearned count.
  await ask(token, `${path}flashcards/${third}/`, { method: 'PATCH', body: { state: 3 } });
  assert.deepEqual(await session('learn'), [fourth]);
  // The fourth card is unlearned, the first two are learned and the hidden one appears nowhere.
  assert.deepEqual(await counts(), [1, 2, 0, 0]);

  await ask(token, `${path}spaced-repetition-review-fast-forward/`);
  // The skip ahead makes the first card due but not the second, which was rated 6 instead of 7.
  assert.deepEqual(await session('review'), [first]);
  await rate(first, 4);
  // The forgotten card moves from learned to relearning and is due at once.
  assert.deepEqual(await counts(), [1, 1, 1, 1]);
  await rate(first, 7, true);
  assert.deepEqual(await counts(), [1, 2, 0, 0]);

  await ask(token, `${path}spaced-repetition-progress/`, { method: 'DELETE' });
  // Three and not four, because the third card stays hidden through the reset.
  assert.deepEqual(await counts(), [3, 0, 0, 0]);
});
