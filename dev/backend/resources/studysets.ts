/*
 * Answers the requests about studysets: the library, single studysets with their subtopics, and
 * several shorter lists for choosing one. A subtopic is itself a studyset whose parent_studyset_id
 * names its root, so both kinds share one table and most routes tell them apart by that field.
 * What an account may change depends on its contribution group in the studyset, which remove can
 * lower. Rows leave through toStudysetJson or toStudysetsJson, except in the light and recommended
 * lists, which pick their own few fields.
 */
import { readBody, readIds, type ApiRequest, type Json, type Route } from '../api.ts';
import { noteChange } from '../changes.ts';
import { examSubjects, schoolSubjects, studyFields } from '../content/subjects.ts';
import {
  deleteStudyset,
  findOwnStudyset,
  isOwn,
  studysets,
  subtopicsOf,
  toStudysetJson,
  toStudysetsJson,
} from '../library.ts';
import { Contribution, daysFromNow, newStudyset, type Studyset } from '../records.ts';

/** Everybody sets these for themselves. */
const PERSONAL = ['exam_date', 'is_favorite', 'spaced_repetition', 'subject_suggestion'] as const;
const MEMBERS_ONLY = ['archived', 'slideset_order', 'summary_order'] as const;
const CREATOR_ONLY = [
  'name',
  'colorId',
  'shared',
  'subject',
  'subject_suggestions',
  'language',
  'level',
  'countries',
] as const;
/**
 * Each group may edit what the group before it may, and more. The key is the contribution_group of
 * the account's own row, so update looks up the allowed names here before it reads the body.
 */
const EDITABLE = {
  [Contribution.CONSUMER]: PERSONAL,
  [Contribution.CONTRIBUTOR]: [...PERSONAL, ...MEMBERS_ONLY],
  [Contribution.CREATOR]: [...PERSONAL, ...MEMBERS_ONLY, ...CREATOR_ONLY],
} as Readonly<Record<number, readonly string[]>>;

/** The languages that studysets are written in. */
const LANGUAGES = ['de', 'en', 'es', 'fr', 'it', 'la', 'nl', 'pl', 'pt', 'tr'];

/**
 * The name of one language in seven others: "de" gives "Deutsch" under de and "German" under en.
 * The result has only these seven keys, though LANGUAGES also offers la, nl and pl.
 */
const localizedNameOf = (code: string) =>
  Object.fromEntries(
    ['de', 'en', 'es', 'fr', 'it', 'pt', 'tr'].map((language) => [
      language,
      new Intl.DisplayNames(language, { type: 'language' }).of(code),
    ]),
  );

/**
 * The three lists are searched in this order and the first match wins. A null or unknown subject
 * gives undefined.
 */
const iconOf = (subject: number | null) =>
  [...schoolSubjects, ...studyFields, ...examSubjects].find(({ id }) => id === subject)?.icon_name;

/**
 * Subtopics never stand in the library by themselves, not even as favorites. They are reached
 * through their root.
 */
const isInLibrary = (studyset: Studyset) => !studyset.parent_studyset_id && (studyset.is_favorite || isOwn(studyset));

function create({ account, body }: ApiRequest): Json {
  // The presence of the key decides, not its value, so a body with this key is always read as a
  // subtopic.
  if ('parent_studyset_id' in body) {
    const { name, parent_studyset_id } = readBody(body, ['name', 'parent_studyset_id']);
    // A subtopic takes colour, language, subject and permission from its parent at this moment.
    // The body can give it only a name.
    const { colorId, language, subject, permission } = findOwnStudyset(account, Number(parent_studyset_id));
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

function update({ account, params, body }: ApiRequest): Json {
  const studyset = studysets.find(account, params['studysetId']);
  // The copy lets the lines below add derived values without touching what readBody returned.
  const changes: Json = { ...readBody(body, [], EDITABLE[studyset.contribution_group]) };
  if (changes['subject_suggestions'] === null) changes['subject_suggestions'] = {};
  // The time follows from the flag and is no editable field itself: archiving stamps it,
  // unarchiving clears it, and a body without the flag leaves it alone.
  if ('archived' in changes) changes['archived_at'] = changes['archived'] ? daysFromNow(0) : null;
  // The changes go through noteChange from changes.ts, the module whose hasChangedSince tells a
  // synchronizing phone what is new.
  return toStudysetJson(account, noteChange(studyset, changes));
}

/** Whoever only contributes leaves the studyset. From its creator's it goes with its subtopics and all that is in them. */
function remove({ account, params }: ApiRequest): void {
  const studyset = findOwnStudyset(account, params['studysetId']);
  // A contributor's row stays and only its group drops to consumer, so a root marked as favorite
  // still passes isInLibrary afterwards.
  if (studyset.contribution_group === Contribution.CONTRIBUTOR) {
    studyset.contribution_group = Contribution.CONSUMER;
    return;
  }
  deleteStudyset(account, studyset);
}

export const routes: Route[] = [
  {
    method: 'GET',
    path: 'studysets/',
    answer: ({ account }) => ({
      results: toStudysetsJson(account, studysets.of(account).filter(isInLibrary)),
    }),
  },
  { method: 'POST', path: 'studysets/', answer: create },
  {
    method: 'GET',
    path: 'studysets/:studysetId/',
    answer: ({ account, params }) => toStudysetJson(account, studysets.find(account, params['studysetId'])),
  },
  { method: 'PATCH', path: 'studysets/:studysetId/', answer: update },
  { method: 'DELETE', path: 'studysets/:studysetId/', answer: remove },
  {
    method: 'GET',
    path: 'studysets/:studysetId/subtopics/',
    answer: ({ account, params }) => {
      const { id } = studysets.find(account, params['studysetId']);
      return toStudysetsJson(account, subtopicsOf(account, id));
    },
  },
  {
    method: 'GET',
    path: 'studysets/light-with-subtopics/',
    answer: ({ account }) => {
      const rows = studysets.of(account);
      const short = ({ id, name, colorId }: Studyset) => ({ id, name, colorId });
      // Grouping all rows once saves a search for each root. A root without subtopics has no group
      // of its own and gets an empty list below.
      const subtopics = Map.groupBy(rows, ({ parent_studyset_id: parent }) => parent);
      return rows
        .filter((studyset) => isOwn(studyset) && !studyset.parent_studyset_id)
        .map((studyset) => ({
          ...short(studyset),
          subject_id: studyset.subject,
          last_used: studyset.last_used,
          subtopics: (subtopics.get(studyset.id) ?? []).map(short),
        }));
    },
  },
  {
    method: 'GET',
    path: 'studysets/languages/',
    answer: () => LANGUAGES.map((value) => ({ value, name_localized: localizedNameOf(value) })),
  },
  {
    method: 'GET',
    path: 'studysets/recommended-originals/',
    answer: ({ account, query }) => {
      const subjects = readIds(query, 'subjects');
      // Without subjects in the query, those of the user's profile count.
      if (!subjects.length) subjects.push(...(account.user['subjects'] as number[]));
      // Any language but German gets the English recommendations.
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
      // Each studyset gets the flag that isInLibrary asks for, so the roots among them appear in
      // the next listing of the library.
      const ids = readBody(body, ['studyset_ids']).studyset_ids as number[];
      return ids.map((id) =>
        toStudysetJson(account, Object.assign(studysets.find(account, id), { is_favorite: true })),
      );
    },
  },
];
