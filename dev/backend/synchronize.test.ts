/*
 * Checks what the backend answers when the app synchronizes a studyset: how work done offline is
 * taken in, what counts as created, updated or deleted since the last time, and what the two query
 * flags leave out. Each test creates an account of its own, so that its changes do not reach the
 * others, and posts through one helper that returns the root of a tree of studysets. The later
 * tests rely on the sample studyset 20 and its subtopics.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { setTimeout as wait } from 'node:timers/promises';
import { ask, control, createAccount } from './backend.testing.ts';

interface Card {
  readonly id: number;
  readonly tags: number[];
  readonly state: number;
  readonly question_html: { text: string }[];
}
/**
 * A studyset in an answer, with its subtopics as nodes of the same shape. With process_only, or
 * for a deleted studyset, an answer holds far less than this type promises.
 */
interface Node {
  readonly studyset_deleted?: true;
  readonly studyset_data: { id: number; name: string };
  readonly previous_studyset_id: number;
  readonly data_pending: boolean;
  readonly created: {
    tags: { id: number }[];
    flashcards: Card[];
    flashcard_images: unknown[];
    subtopics: Node[];
  };
  readonly updated: { flashcards: Card[]; subtopics: Node[] };
  readonly deleted: { flashcard_ids: number[]; subtopic_ids: number[] };
}

/**
 * Offline actions in which nothing was done. The tests share it, so they spread it and replace
 * single keys instead of changing it.
 */
const nothing = {
  studyset: { edited: {} },
  flashcards: { created: [], updated_state: [], tagged: [], edited: [], deleted: [] },
  tags: { created: [] },
  timeslots: { created: [] },
};
const ids = (rows: readonly { id: number }[]) => rows.map(({ id }) => id).sort((a, b) => a - b);

/**
 * A last_sync of 0 stands for a phone that has nothing yet; the body is spread after it and can
 * bring a later time.
 */
async function synchronize(
  { id, token }: { id: number; token: string },
  body: object,
  query = 'process_only=false&full_sync=true',
): Promise<Node> {
  const options = { method: 'POST', version: '3.0', body: { last_sync: 0, ...body } };
  const answer = await ask<{ studyset: Node }>(token, `users/${id}/synchronize/?${query}`, options);
  return answer.studyset;
}

test('what was made without a connection gets the server’s ids everywhere, and only once', async () => {
  const account = await createAccount();
  // The tag -1 is created in the root's actions while these cards belong to the subtopic, so its
  // new id has to reach the level below.
  const card = (flashcard_id: number, timestamp: number, text: string) => ({
    flashcard_id,
    question_html: text,
    answer_entries: [{ text: 'Yes', is_correct: true }],
    shared: 0,
    tag_ids: [-1],
    timestamp,
  });
  const body = {
    studyset_id: -3,
    created_studyset: {
      name: 'Made on the bus',
      shared: false,
      colorId: 2,
      timestamp: 100,
      offline_actions: {
        ...nothing,
        studyset: { edited: { name: 'Made on the train', shared: false, colorId: 2, timestamp: 900 } },
        tags: { created: [{ tag_id: -1, name: 'Travel', colour: 3, timestamp: 150 }] },
        subtopics: {
          created: [
            {
              subtopic_id: -4,
              name: 'Chapter 1',
              timestamp: 200,
              offline_actions: {
                ...nothing,
                flashcards: {
                  created: [card(-1, 300, 'First'), card(-2, 310, 'Second')],
                  // Not in the order in which it was done
                  updated_state: [
                    { flashcard_id: -1, new_state: 2, timestamp: 420 },
                    { flashcard_id: -1, new_state: 0, timestamp: 410 },
                  ],
                  tagged: [{ flashcard_id: -1, tag_ids: [], timestamp: 500 }],
                  edited: [card(-1, 600, 'First, edited')],
                  deleted: [{ flashcard_id: -2 }, { flashcard_id: 123_456_789 }],
                },
              },
            },
          ],
          edited: [],
        },
      },
    },
  };
  const first = await synchronize(account, body);
  const [subtopic] = first.created.subtopics;
  const [tag] = first.created.tags;
  assert.ok(first.studyset_data.id > 0 && first.studyset_data.name === 'Made on the train');
  assert.ok(subtopic && subtopic.studyset_data.id > 0 && subtopic.previous_studyset_id === -4);
  // Only the first card is left, as the second was deleted, and deleting an unknown id does no
  // harm. Its state is 2 because 420 is later than 410, though listed first. The tags were emptied
  // at 500, but the edit at 600 brings -1 again, now under the server's id.
  assert.deepEqual(
    subtopic.created.flashcards.map(({ tags, state, question_html }) => [tags, state, question_html[0]?.text]),
    [[[tag?.id], 2, 'First, edited']],
  );
  assert.deepEqual(first.created.flashcards, []);

  // The phone never saw that answer, and sends all of it again
  const second = await synchronize(account, body);
  // The same ids in lists of the same length show that the repeated request found the earlier rows
  // and added none.
  assert.equal(second.studyset_data.id, first.studyset_data.id);
  assert.deepEqual(ids(second.created.tags), ids(first.created.tags));
  assert.deepEqual(ids(second.created.subtopics[0]?.created.flashcards ?? []), ids(subtopic.created.flashcards));
});

test('an answer holds what the phone lacks, what has changed since, and what is gone', async () => {
  const account = await createAccount();
  const { token } = account;
  const whole = await synchronize(account, { studyset_id: 20 });
  const [cells, genetics, ecology] = whole.created.subtopics;
  assert.ok(cells && genetics && ecology);
  const [moved, deleted, rated] = cells.created.flashcards;
  assert.ok(moved && deleted && rated);
  const asks = (path: string, method: string, body: object) => ask(token, `studysets/${path}`, { method, body });

  // Puts last_sync at a later millisecond than all that came before, so that only the changes
  // below count as new.
  await wait(2);
  const last_sync = Date.now();
  // The promise is kept because the id is needed twice, while the body of a response can be read
  // only once.
  const root = (await control(`studysets?token=${token}`, {})).json() as Promise<number>;
  await asks(`21/flashcards/bulk/`, 'PATCH', { flashcard_ids: [moved.id], destination_studyset_id: 20 });
  await asks(`21/flashcards/${deleted.id}/`, 'DELETE', { id: deleted.id });
  await asks(`21/flashcards/${rated.id}/`, 'PATCH', { state: 0 });
  await asks(`${genetics.studyset_data.id}/`, 'DELETE', {});
  await asks(`${await root}/`, 'DELETE', {});

  // What the phone still believes it has, taken from the answer before the changes.
  const updated_studyset = {
    existing_flashcard_ids: ids(whole.created.flashcards),
    existing_studygroup_id: 20,
    existing_subtopic_ids: whole.created.subtopics.map(({ studyset_data }) => studyset_data.id),
    offline_actions: { ...nothing, subtopics: { created: [], edited: [] } },
  };
  const news = await synchronize(account, { studyset_id: 20, last_sync, updated_studyset });
  assert.deepEqual(ids(news.created.flashcards), [moved.id]);
  assert.deepEqual(news.created.subtopics, []);
  assert.deepEqual(news.deleted, { flashcard_ids: [], subtopic_ids: [genetics.studyset_data.id] });
  const [changed, ...others] = news.updated.subtopics;
  assert.deepEqual(others, []);
  assert.deepEqual(ids(changed?.updated.flashcards ?? []), [rated.id]);
  // A card that moved away is gone from its old subtopic just like a deleted one. The request
  // listed only the root's cards, so the server has to notice this by itself.
  assert.deepEqual(changed?.deleted.flashcard_ids.toSorted(), [moved.id, deleted.id].toSorted());

  const onlyProcessed = await synchronize(account, { studyset_id: 20 }, 'process_only=true&full_sync=true');
  assert.deepEqual(Object.keys(onlyProcessed), ['studyset_data']);
  assert.deepEqual(await synchronize(account, { studyset_id: await root }), { studyset_deleted: true });
});

test('without Wi-Fi the pictures wait', async () => {
  const account = await createAccount();
  const images = (node: Node) => node.created.subtopics.flatMap(({ created }) => created.flashcard_images).length;
  const poor = await synchronize(account, { studyset_id: 20 }, 'process_only=false&full_sync=false');
  // The flag tells the phone that something was held back, here the one picture that the full
  // answer below contains.
  assert.deepEqual([poor.data_pending, images(poor)], [true, 0]);
  const rich = await synchronize(account, { studyset_id: 20 });
  assert.deepEqual([rich.data_pending, images(rich)], [false, 1]);
});
