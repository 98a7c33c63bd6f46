import { ApiError, readBody, type Json, type Route } from '../api.ts';
import { PICTURES } from '../content/pictures.ts';
import type { Flashcard } from '../records.ts';

interface Image extends Json {
  readonly id: number;
}

/** Uploaded ones, of all accounts: an image is loaded without a token. */
const images: { readonly image: Image; readonly file: File }[] = [];

/** What a saved flashcard names: images that it had and uploaded ones. */
export function findImages(ids: readonly number[], card: Flashcard): Image[] {
  const uploaded = images.map(({ image }) => ({ ...image, flashcardinfo: card.id }));
  return [...(card['flashcard_images'] as Image[]), ...uploaded].filter(({ id }) => ids.includes(id));
}

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'studysets/:studysetId/images/',
    answer: ({ body }) => {
      const { image_file: file, localID, xfdfString } = readBody(body, ['image_file', 'localID'], ['xfdfString']);
      const id = images.length + 1;
      const image: Image = {
        id,
        localID: Number(localID),
        presigned_url: `/api/images/${id}`,
        flashcardinfo: null,
        xfdfString: xfdfString ?? null,
      };
      images.push({ image, file: file as File });
      return image;
    },
  },
  {
    method: 'GET',
    path: 'images/:imageId',
    token: 'file',
    answer: ({ params }) => {
      const found = images.find(({ image }) => image.id === Number(params['imageId']));
      if (!found) throw new ApiError(404, { detail: 'Not found.' });
      return new Response(found.file, { headers: { 'content-type': found.file.type } });
    },
  },
  {
    method: 'GET',
    path: 'pictures/:name',
    token: 'file',
    answer: ({ params }) => {
      const picture = PICTURES[(params['name'] ?? '').replace('.svg', '')];
      if (!picture) throw new ApiError(404, { detail: 'Not found.' });
      return new Response(picture, { headers: { 'content-type': 'image/svg+xml' } });
    },
  },
];
