/*
 * Manages the documents of a studyset from registration to the finished PDF. register adds a
 * slideset that waits for its upload, unless the same content is already there; onUploaded then
 * marks it as done or as converting. While it is converting, each GET of the single slideset calls
 * convert, which counts these requests and finally puts a stock PDF in place. The other routes go
 * by the lists of studysets that each slideset keeps.
 */
import type { Account } from '../accounts.ts';
import { ApiError, readBody, without, type ApiRequest, type Json, type Route } from '../api.ts';
import { DOCUMENTS, pageCountOf } from '../content/documents.ts';
import { findOwnStudyset, slidesets, studysets } from '../library.ts';
import { daysFromNow, newSlideset, type Slideset } from '../records.ts';
import { addressOf, uploadFor } from '../storage.ts';

export const SLIDESETS = 'studysets/:studysetId/slidesets/';
const EDITABLE = ['name', 'shared', 'password', 'last_used', 'current_slide', 'slides_count'] as const;
const UPLOAD = ['filename', 'name', 'stored_file_size', 'slides_count', 'md5', 'is_converted'] as const;

/** How often the app has to ask for a file that is no PDF. */
const POLLS_UNTIL_CONVERTED = 2;
/** What every other file looks like as a PDF. */
const CONVERTED_FILE = 'methods';
/**
 * Keyed by the object, so the count stays out of the JSON and goes away with the slideset. It
 * needs lookups to return the same object each time.
 */
const polls = new WeakMap<Slideset, number>();

const toJson = (request: ApiRequest, slideset: Slideset): Json => ({
  ...without(slideset, 'file', 'md5'),
  presigned_url: addressOf(request, `${slideset.file}.pdf`),
  thumbnail_url: slideset.file in DOCUMENTS ? addressOf(request, `${slideset.file}-thumbnail.svg`) : null,
});

/**
 * Both lookups may succeed for a document of another studyset, hence the check that the two belong
 * together.
 */
export function findSlideset({ account, params }: Pick<ApiRequest, 'account' | 'params'>): Slideset {
  const { id } = studysets.find(account, params['studysetId']);
  const slideset = slidesets.find(account, params['slidesetId']);
  if (!slideset.studysets.includes(id)) throw new ApiError(404, { detail: 'Not found.' });
  return slideset;
}

/** The storage has got a file. */
export function onUploaded(account: Account, name: string): void {
  // The name must equal the slideset's file plus ".pdf", as register gave it to uploadFor. A name
  // that fits none is ignored.
  const slideset = slidesets.of(account).find(({ file }) => `${file}.pdf` === name);
  if (slideset) slideset.status = slideset['is_converted'] ? 'SUCCESS' : 'CONVERTING';
}

function convert(slideset: Slideset): void {
  if (slideset.status !== 'CONVERTING') return;
  const count = (polls.get(slideset) ?? 0) + 1;
  polls.set(slideset, count);
  // The first two polls leave the status as it is, and the third converts. As the route converts
  // before it builds its answer, that third answer already says SUCCESS.
  if (count <= POLLS_UNTIL_CONVERTED) return;
  // The page count changes along with the file, because the slides are created from it.
  const slides_count = pageCountOf(CONVERTED_FILE);
  Object.assign(slideset, { status: 'SUCCESS', file: CONVERTED_FILE, slides_count });
}

function register(request: ApiRequest): Json {
  const { account, body } = request;
  const { id } = findOwnStudyset(account, request.params['studysetId']);
  const { md5, name, slides_count, is_converted, stored_file_size } = readBody(body, UPLOAD);
  // A file counts as known by its md5, but not while its own upload is still awaited, as there is
  // nothing to share yet.
  const known = slidesets.of(account).find((other) => other.md5 === md5 && other.status !== 'WAITING_FOR_UPLOAD');
  if (known?.studysets.includes(id)) throw new ApiError(400, { error_code: '7' });
  const values = { name, slides_count, is_converted, md5, file_size: Number(stored_file_size) / 1024, studysets: [id] };
  const slideset = slidesets.add(account, newSlideset(values));
  // The name of a new file contains the slideset's id, which is only settled once add has
  // returned. A known file is shared along with its present status, and the client gets no upload
  // data.
  slideset.file = known?.file ?? `upload-${slideset.id}`;
  slideset.status = known?.status ?? 'WAITING_FOR_UPLOAD';
  const upload = known ? { is_reuploaded: true } : { presigned_post: uploadFor(request, `${slideset.file}.pdf`) };
  return { ...toJson(request, slideset), ...upload };
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: SLIDESETS,
    answer: (request) => {
      const { id } = studysets.find(request.account, request.params['studysetId']);
      const found = slidesets.of(request.account).filter((slideset) => slideset.studysets.includes(id));
      // The newest first
      return found.toReversed().map((slideset) => toJson(request, slideset));
    },
  },
  { method: 'POST', path: SLIDESETS, answer: register },
  {
    method: 'GET',
    path: `${SLIDESETS}:slidesetId/`,
    answer: (request) => {
      const slideset = findSlideset(request);
      convert(slideset);
      return toJson(request, slideset);
    },
  },
  {
    method: 'PATCH',
    path: `${SLIDESETS}:slidesetId/`,
    // What the body says comes last, so a last_used sent by the client wins over the current time.
    answer: (request) =>
      toJson(
        request,
        Object.assign(findSlideset(request), { last_used: daysFromNow(0) }, readBody(request.body, [], EDITABLE)),
      ),
  },
  {
    method: 'DELETE',
    path: `${SLIDESETS}:slidesetId/`,
    answer: (request) => {
      // Deleting needs a studyset of one's own, whereas reading and editing here do not ask for
      // that.
      findOwnStudyset(request.account, request.params['studysetId']);
      slidesets.remove(request.account, [findSlideset(request).id]);
    },
  },
];
