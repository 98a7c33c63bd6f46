import { ApiError, readBody, type ApiRequest, type Json, type Route } from '../api.ts';
import { findOwnStudyset, slidesets, studysets } from '../library.ts';
import { daysFromNow, type Slideset } from '../records.ts';
import { addressOf } from '../storage.ts';

const PATH = 'studysets/:studysetId/slidesets/';
const EDITABLE = ['name', 'shared', 'password', 'last_used', 'current_slide', 'slides_count'] as const;

const toJson = (request: ApiRequest, { file, ...slideset }: Slideset): Json => ({
  ...slideset,
  presigned_url: addressOf(request, `${file}.pdf`),
  thumbnail_url: addressOf(request, `${file}-thumbnail.svg`),
});

function find({ account, params }: ApiRequest): Slideset {
  const { id } = studysets.find(account, params['studysetId']);
  const slideset = slidesets.find(account, params['slidesetId']);
  if (!slideset.studysets.includes(id)) throw new ApiError(404, { detail: 'Not found.' });
  return slideset;
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: PATH,
    answer: (request) => {
      const { id } = studysets.find(request.account, request.params['studysetId']);
      const found = slidesets.of(request.account).filter((slideset) => slideset.studysets.includes(id));
      return found.map((slideset) => toJson(request, slideset));
    },
  },
  { method: 'GET', path: `${PATH}:slidesetId/`, answer: (request) => toJson(request, find(request)) },
  {
    method: 'PATCH',
    path: `${PATH}:slidesetId/`,
    answer: (request) =>
      toJson(
        request,
        Object.assign(find(request), { last_used: daysFromNow(0) }, readBody(request.body, [], EDITABLE)),
      ),
  },
  {
    method: 'DELETE',
    path: `${PATH}:slidesetId/`,
    answer: (request) => {
      findOwnStudyset(request.account, request.params['studysetId']);
      slidesets.remove(request.account, [find(request).id]);
    },
  },
];
