import { readBody, readIds, type ApiRequest, type Json, type Route } from '../api.ts';
import { examSubjects, schoolSubjects, studyFields } from '../content/subjects.ts';
import { cardsIn, flashcards, studysets, toStudysetJson } from '../library.ts';
import { Contribution, newStudyset, type Studyset } from '../records.ts';

const EDITABLE = [
  'name',
  'colorId',
  'shared',
  'exam_date',
  'subject',
  'subject_suggestion',
  'subject_suggestions',
  'archived',
  'is_favorite',
  'spaced_repetition',
  'slideset_order',
  'summary_order',
  'language',
  'level',
  'countries',
] as const;

/** The languages that studysets are written in. */
const LANGUAGES = ['de', 'en', 'es', 'fr', 'it', 'la', 'nl', 'pl', 'pt', 'tr'];

const iconOf = (subject: number | null) =>
  [...schoolSubjects, ...studyFields, ...examSubjects].find(({ id }) => id === subject)?.icon_name;

export const isInLibrary = ({ parent_studyset_id, is_favorite, contribution_group }: Studyset) =>
  !parent_studyset_id && (is_favorite || contribution_group !== Contribution.CONSUMER);

function create({ account, body }: ApiRequest): Json {
  if ('parent_studyset_id' in body) {
    const { name, parent_studyset_id } = readBody(body, ['name', 'parent_studyset_id']);
    const { colorId, language, subject, permission } = studysets.find(account, Number(parent_studyset_id));
    const values = { name, parent_studyset_id, colorId, language, subject, permission };
    return toStudysetJson(account, studysets.add(account, newStudyset(account, values)));
  }
  const values = readBody(
    body,
    ['name', 'colorId', 'shared'],
    ['exam_date', 'countries', 'level', 'language', 'subject'],
  );
  return toStudysetJson(account, studysets.add(account, newStudyset(account, values)));
}

/** Its subtopics go with it, and the cards that lie nowhere else. */
function remove({ account, params }: ApiRequest): void {
  const { id } = studysets.find(account, params['studysetId']);
  const gone = [id, ...studysets.of(account).flatMap((row) => (row.parent_studyset_id === id ? [row.id] : []))];
  for (const card of cardsIn(account, id)) card.studysets = card.studysets.filter((place) => !gone.includes(place));
  const lost = flashcards.of(account).filter((card) => !card.studysets.length);
  flashcards.remove(
    account,
    lost.map((card) => card.id),
  );
  studysets.remove(account, gone);
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'studysets/',
    answer: ({ account }) => ({
      results: studysets
        .of(account)
        .filter(isInLibrary)
        .map((studyset) => toStudysetJson(account, studyset)),
    }),
  },
  { method: 'POST', path: 'studysets/', answer: create },
  {
    method: 'GET',
    path: 'studysets/:studysetId/',
    answer: ({ account, params }) => toStudysetJson(account, studysets.find(account, params['studysetId'])),
  },
  {
    method: 'PATCH',
    path: 'studysets/:studysetId/',
    answer: ({ account, params, body }) => {
      const studyset = studysets.find(account, params['studysetId']);
      return toStudysetJson(account, Object.assign(studyset, readBody(body, [], EDITABLE)));
    },
  },
  { method: 'DELETE', path: 'studysets/:studysetId/', answer: remove },
  {
    method: 'GET',
    path: 'studysets/:studysetId/subtopics/',
    answer: ({ account, params }) => {
      const { id } = studysets.find(account, params['studysetId']);
      const subtopics = studysets.of(account).filter((studyset) => studyset.parent_studyset_id === id);
      return subtopics.map((studyset) => toStudysetJson(account, studyset));
    },
  },
  {
    method: 'GET',
    path: 'studysets/light-with-subtopics/',
    answer: ({ account }) => {
      const rows = studysets.of(account);
      const short = ({ id, name, colorId }: Studyset) => ({ id, name, colorId });
      return rows
        .filter((studyset) => isInLibrary(studyset) && studyset.contribution_group !== Contribution.CONSUMER)
        .map((studyset) => ({
          ...short(studyset),
          subject_id: studyset.subject,
          last_used: studyset['last_used'],
          subtopics: rows.filter(({ parent_studyset_id }) => parent_studyset_id === studyset.id).map(short),
        }));
    },
  },
  {
    method: 'GET',
    path: 'studysets/languages/',
    answer: ({ account }) => {
      const names = new Intl.DisplayNames(String(account.user['language']), { type: 'language' });
      return LANGUAGES.map((value) => ({ value, name_localized: names.of(value) }));
    },
  },
  {
    method: 'GET',
    path: 'studysets/recommended-originals/',
    answer: ({ account, query }) => {
      const subjects = readIds(query, 'subjects');
      const language = account.user['language'] === 'de' ? 'de' : 'en';
      return studysets
        .of(account)
        .filter((studyset) => studyset['partner'] === 'quillora' && studyset['language'] === language)
        .filter(({ subject, parent_studyset_id: parent }) => !parent && subject && subjects.includes(subject))
        .map(({ id, name, subject }, i) => ({ id, name, subject, icon_name: iconOf(subject), pre_select: i < 3 }));
    },
  },
  {
    method: 'POST',
    path: 'studysets/auto-favorize-sets/',
    answer: ({ account, body }) => {
      const ids = readBody(body, ['studyset_ids']).studyset_ids as number[];
      return ids.map((id) =>
        toStudysetJson(account, Object.assign(studysets.find(account, id), { is_favorite: true })),
      );
    },
  },
];
