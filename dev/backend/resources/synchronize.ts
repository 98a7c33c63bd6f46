import { ApiError, type ApiRequest, type Json, type Route } from '../api.ts';
import { cardsIn, isOwn, studysets, toFlashcardsJson, toStudysetJson } from '../library.ts';
import type { Studyset } from '../records.ts';
import { toSkeletonJson } from './flashcards.ts';
import { groupOf } from './studygroups.ts';
import { tagsOf } from './tags.ts';

/** Everything of a studyset, as a device gets it that holds nothing yet. */
function toNode(request: ApiRequest, studyset: Studyset): Json {
  const { account } = request;
  const cards = cardsIn(account, studyset.id);
  const records = toFlashcardsJson(request, cards, studyset);
  const studygroup = isOwn(studyset) && !studyset.parent_studyset_id && groupOf(account, studyset.id);
  return {
    studyset_data: toStudysetJson(account, studyset),
    created: {
      tags: studyset.parent_studyset_id ? [] : tagsOf(account, studyset.id),
      flashcards: records,
      flashcard_skeletons: cards.map(toSkeletonJson),
      flashcard_images: records.flatMap((card) => card['flashcard_images']),
      ...(studygroup && { studygroup }),
    },
    updated: { flashcards: [], flashcard_skeletons: [] },
    deleted: { flashcard_ids: [], subtopic_ids: [] },
  };
}

function synchronizeStudyset(request: ApiRequest): Json {
  const { account, body } = request;
  // What was changed without a connection is not taken over yet
  if ('created_studyset' in body || 'updated_studyset' in body) throw new ApiError(501, { detail: 'Not built yet.' });
  const root = studysets.find(account, Number(body['studyset_id']));
  const subtopics = studysets.of(account).filter(({ parent_studyset_id: parent }) => parent === root.id);
  const node = toNode(request, root);
  return {
    studyset: {
      ...node,
      created: { ...(node['created'] as Json), subtopics: subtopics.map((subtopic) => toNode(request, subtopic)) },
      updated: { ...(node['updated'] as Json), subtopics: [] },
    },
  };
}

export const routes: Route[] = [
  {
    method: 'POST',
    path: 'users/:userId/synchronize/',
    version: '3.0',
    answer: (request) =>
      'studyset_id' in request.body ? synchronizeStudyset(request) : { user: request.account.user },
  },
];
