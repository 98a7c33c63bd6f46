/*
 * Two tests that talk to the development backend through its API, each with a new account so that
 * changes stay apart. The first follows cards as they are linked into a second studyset, taken
 * out, deleted at their origin and copied; the steps build on each other, so their order matters.
 * The second reads a card with a picture, loads the picture by its address and sends the card back
 * with an outdated one.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { ask, control, createAccount } from './backend.testing.ts';

interface Card {
  readonly id: number;
  readonly creator: number;
  readonly studysets: number[];
  readonly is_reference: boolean;
  readonly original_studyset_id: number | null;
  readonly question_html: { text: string; is_correct: boolean }[];
  readonly flashcard_images: { id: number; presigned_url: string }[];
}

/**
 * The tests compare results by position, so the order is part of the query, and cards of every
 * rating state are asked for.
 */
const SHOW_ALL = 's_bad=true&s_medium=true&s_good=true&s_trash=true&s_unseen=true&order=created';
const cardsIn = async (token: string, studysetId: number) =>
  (await ask<{ results: Card[] }>(token, `studysets/${studysetId}/flashcards/?${SHOW_ALL}`)).results;

test('a linked card is one card in several studysets, until one makes it one’s own', async () => {
  const { id: me, token } = await createAccount();
  const add = async (name: string) =>
    (await control(`studysets?token=${token}`, { name, cards: ['Mine | Yes'] })).json() as Promise<number>;
  const [first, second] = [await add('First'), await add('Second')];
  const [own] = await cardsIn(token, first);
  assert.ok(own);
  const linkInto = (studyset: number, id: number) =>
    ask(token, `studysets/${studyset}/flashcards/add-by-reference/?recaptcha_action=m_flashcards_add_selected`, {
      method: 'POST',
      body: { flashcard_ids: [id] },
    });
  // A card of studyset 190, which the last assertion of this test reads again.
  const lea = 190_000;
  await linkInto(second, own.id);
  await linkInto(second, lea);
  // A card is a reference where its original studyset is another one than the studyset being read.
  // Only the card with id second * 1000 was made in this one.
  assert.deepEqual(
    (await cardsIn(token, second)).map(({ id, is_reference }) => [id, is_reference]),
    [
      [lea, true],
      [own.id, true],
      [second * 1000, false],
    ],
  );

  // Taken out of where it is only linked, it stays where it was made; deleted there, its link stays
  await ask(token, `studysets/${second}/flashcards/${own.id}/`, { method: 'DELETE', body: { id: own.id } });
  assert.equal((await cardsIn(token, first)).length, 1);
  await linkInto(second, own.id);
  await ask(token, `studysets/${first}/flashcards/${own.id}/`, { method: 'DELETE', body: { id: own.id } });
  assert.deepEqual(await cardsIn(token, first), []);
  // The card has lost its origin but lives on through the link. It comes second in the list, after
  // the linked card from studyset 190.
  assert.equal((await cardsIn(token, second))[1]?.original_studyset_id, null);

  const unlink = `studysets/${second}/flashcards/add-by-copy/?recaptcha_action=m_unlink_flashcard`;
  // The copy gets an id of its own and takes the place of the link, while the card in studyset 190
  // stays as it is.
  const [copy] = await ask<Card[]>(token, unlink, { method: 'POST', body: { flashcard_ids: [lea] } });
  assert.ok(copy && copy.id !== lea && copy.creator === me && !copy.is_reference);
  assert.deepEqual((await cardsIn(token, second))[0]?.id, copy.id);
  assert.deepEqual((await cardsIn(token, 190))[0]?.id, lea);
});

test('a picture is named in the card’s text, and whoever has the whole address may load it', async () => {
  const { token } = await createAccount();
  const withPicture = async () =>
    (await cardsIn(token, 20)).find(({ flashcard_images }) => flashcard_images.length) as Card;
  const { id, question_html: question, flashcard_images } = await withPicture();
  const source = flashcard_images[0]?.presigned_url ?? '';
  // The question mark before the query must be escaped, or the pattern would read it as a
  // quantifier and never match the address.
  assert.match(question[0]?.text ?? '', new RegExp(`<img localid="\\d+" src="${source.replace('?', '\\?')}">`));
  assert.equal((await fetch(source)).headers.get('content-type'), 'image/svg+xml');
  assert.equal((await fetch(source.split('?')[0] ?? '')).status, 403);

  // An old address in what the editor sends is replaced
  const texts = [{ text: question[0]?.text.replaceAll('signature', 'old') ?? '', is_correct: true }];
  const body = { question_html: texts, answer_html: texts, shared: 0, tags: [], solution_html: '', hint_html: [] };
  const path = `studysets/20/flashcards/${id}/`;
  await ask(token, path, { method: 'PATCH', body: { ...body, flashcard_image_ids: [flashcard_images[0]?.id] } });
  // Whatever src a text holds is dropped on reading and made anew from its localid, so the text
  // equals the first one again.
  assert.deepEqual((await withPicture()).question_html, question);
});
