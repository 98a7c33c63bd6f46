/*
 * Serves the summaries of a studyset together with their texts and images. One summary can lie in
 * several studysets, so find checks that the studyset in the path is among them, and the routes
 * that change an existing summary go through findOwn, which also asks for the creator. Lists get
 * toJson with a short preview, while opening or creating a summary gives toWholeJson with all
 * texts and the images they mention. Images have a table of their own and are tied to a summary
 * only by the ids within its html.
 */
import { ApiError, ClientMistake, readBody, without, type ApiRequest, type Json, type Route } from '../api.ts';
import { pictureId, toPlainText } from '../content/notes.ts';
import { PICTURES } from '../content/pictures.ts';
import { findOwnStudyset, placesOf, studysets, summaries } from '../library.ts';
import { SharedState, daysFromNow, newSummary, type Summary } from '../records.ts';
import { addressOf, keepFile } from '../storage.ts';
import { Table } from '../table.ts';

interface SummaryImage {
  readonly id: number;
  readonly file: string;
  /** The strokes of a sketch. */
  readonly xfdfString: string | null;
}

const PATH = 'studysets/:studysetId/summaries/';

/** A text names those in it by their ids. */
const images = new Table<SummaryImage>(() =>
  Object.keys(PICTURES).map((name) => ({ id: pictureId(name), file: `${name}.svg`, xfdfString: null })),
);
/**
 * The address is built for each request from the stored file name. The strokes are left out, and
 * only the route for a single image adds them.
 */
const toImageJson = (request: ApiRequest, { id, file }: SummaryImage): Json => ({
  id,
  presigned_url: addressOf(request, file),
});

/** Without its texts, as lists show it. */
function toJson(summary: Summary): Json {
  const { summary_elements: elements } = summary;
  // The texts are joined with a space so that the last word of one does not run into the first of
  // the next. The cut to 200 comes after the markup is gone, so it counts visible characters.
  return {
    ...without(summary, 'studysets', 'summary_elements'),
    preview: toPlainText(elements.map(({ text }) => text).join(' ')).slice(0, 200),
    summary_elements_order: elements.map(({ id }) => id),
  };
}
function toWholeJson(request: ApiRequest, summary: Summary): Json {
  const { summary_elements } = summary;
  const html = summary_elements.map(({ text }) => text).join('');
  // The quotes belong to the search: without them, image 5 would also be found in a text that
  // holds id="51".
  const summary_images = images
    .of(request.account)
    .filter(({ id }) => html.includes(`id="${id}"`))
    .map((image) => toImageJson(request, image));
  return { ...toJson(summary), summary_elements, summary_images };
}

/** One finds the summary by its whole path. */
function find({ account, params }: ApiRequest): Summary {
  const { id } = studysets.find(account, params['studysetId']);
  const summary = summaries.find(account, params['summaryId']);
  // Both ids may exist and still not belong together: a summary in studysets 10 and 11 is not
  // found under 12.
  if (!summary.studysets.includes(id)) throw new ApiError(404, { detail: 'Not found.' });
  return summary;
}

/**
 * Reading needs only find. A wrong path gives 404 before the question of the creator can give 403.
 */
function findOwn(request: ApiRequest): Summary {
  const summary = find(request);
  if (!summary.is_creator) throw new ClientMistake(403, `Somebody else wrote summary ${summary.id}`);
  return summary;
}

function create(request: ApiRequest): Json {
  const { account, params, body } = request;
  const optional = ['template', 'ai_generated', 'professor_vote', 'shared'] as const;
  const { name, template, ai_generated, shared = SharedState.PUBLIC } = readBody(body, ['name'], optional);
  const places = placesOf(findOwnStudyset(account, params['studysetId']));
  // Any template gives the same table with two columns. Either way the summary starts with exactly
  // one element, which matters because the bulk update rewrites elements but adds none.
  const texts = template
    ? ['<table><tbody><tr><th> </th><th> </th></tr><tr><td> </td><td> </td></tr></tbody></table>']
    : [''];
  const values = { name, template: template ?? '', ai_generated: ai_generated ?? null, shared };
  return toWholeJson(request, summaries.add(account, newSummary({ ...values, studysets: places }, texts)));
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: PATH,
    answer: ({ account, params }) => {
      const { id } = studysets.find(account, params['studysetId']);
      return summaries
        .of(account)
        .filter((summary) => summary.studysets.includes(id))
        .map(toJson);
    },
  },
  { method: 'POST', path: PATH, answer: create },
  { method: 'GET', path: `${PATH}:summaryId/`, answer: (request) => toWholeJson(request, find(request)) },
  {
    method: 'PATCH',
    path: `${PATH}:summaryId/`,
    answer: (request) =>
      toJson(
        Object.assign(findOwn(request), readBody(request.body, [], ['name', 'shared']), { updated: daysFromNow(0) }),
      ),
  },
  {
    method: 'DELETE',
    path: `${PATH}:summaryId/`,
    answer: (request) => summaries.remove(request.account, [findOwn(request).id]),
  },
  {
    method: 'POST',
    path: `${PATH}:summaryId/bulk-elements-update/`,
    answer: (request) => {
      const summary = findOwn(request);
      // The body is a bare array, hence the cast. If an id comes twice, the last text wins.
      const texts = new Map(
        (request.body as unknown as { id: number; text: string }[]).map(({ id, text }) => [id, text]),
      );
      const elements = summary.summary_elements;
      // Order and ids stay. Elements the body does not name keep their text, and ids unknown to
      // the summary are ignored. An empty text does replace the old one, since ?? falls back only
      // when there is none.
      summary.summary_elements = elements.map(({ id, text }) => ({ id, text: texts.get(id) ?? text }));
      summary.updated = daysFromNow(0);
    },
  },
  {
    method: 'POST',
    path: `${PATH}:summaryId/summary-images/`,
    answer: (request) => {
      const { account } = request;
      const summary = findOwn(request);
      const { image_file, xfdfString } = readBody(request.body, ['image_file'], ['xfdfString']);
      const content = image_file as File;
      // The number of images so far tells uploads apart, and the ending comes from the type:
      // summary 7 with 12 images in the table and image/svg+xml gives note-7-12.svg.
      const file = `note-${summary.id}-${images.of(account).length}.${content.type.split('/')[1]?.replace('+xml', '')}`;
      keepFile(account, file, content);
      return toImageJson(request, images.add(account, { id: 0, file, xfdfString: (xfdfString as string) ?? null }));
    },
  },
  {
    method: 'GET',
    path: `${PATH}:summaryId/summary-images/:imageId/`,
    answer: (request) => {
      // Called only for its check of the path; its result is not needed.
      find(request);
      const image = images.find(request.account, request.params['imageId']);
      return { ...toImageJson(request, image), xfdfString: image.xfdfString };
    },
  },
];
