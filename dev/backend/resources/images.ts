/*
 * Stores uploaded images per account and finds them again by id when a flashcard names them.
 */
import type { Account } from '../accounts.ts';
import { readBody, without, type Json, type Route } from '../api.ts';
import type { FlashcardImage } from '../records.ts';
import { addressOf, keepFile } from '../storage.ts';
import { Table } from '../table.ts';

/** Uploaded and perhaps not yet in a card. */
const images = new Table<FlashcardImage>(() => []);

/** What a saved flashcard names: images that it had and uploaded ones. */
export function findImages(account: Account, ids: readonly number[], former: readonly Json[] = []): FlashcardImage[] {
  // Former images come first, so they win over an uploaded one with the same id. The result
  // follows this order and not that of the ids, and ids without an image are left out.
  return [...(former as readonly FlashcardImage[]), ...images.of(account)].filter(
    ({ id }, i, all) => ids.includes(id) && all.findIndex((image) => image.id === id) === i,
  );
}

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'studysets/:studysetId/images/',
    answer: (request) => {
      const { account } = request;
      const form = readBody(request.body, ['image_file', 'localID'], ['xfdfString']);
      const content = form.image_file as File;
      const localID = Number(form.localID);
      // The ending comes from the MIME type: localID 7 with image/svg+xml gives "7.svg". A type
      // without a slash falls back to png.
      const file = `${localID}.${content.type.split('/')[1]?.replace('+xml', '') ?? 'png'}`;
      keepFile(account, file, content);
      const values = { id: 0, localID, file, flashcardinfo: null, xfdfString: form.xfdfString ?? null };
      return { ...without(images.add(account, values), 'file'), presigned_url: addressOf(request, file) };
    },
  },
];
