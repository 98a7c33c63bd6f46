import { createActionGroup, createFeature, createReducer, createSelector, on, props } from '@ngrx/store';
import { withoutKey } from '@/core/util/functions';
import { isList } from '@/core/util/key-mapping';
import { StudysetTagData, Tag, TagContentType } from '@/models/tag';
import { UserActions } from '@/data/store/user/user.slice';
import { TagFlashcardUpdate, TagsEntry, countTags, tagsById } from './tag-counts';

type StudysetEntry = Readonly<Record<TagContentType, TagsEntry>>;
/** By studyset id. */
export type TagsState = Readonly<Record<number, StudysetEntry>>;

export const TagsActions = createActionGroup({
  source: 'TAGS',
  events: {
    'Set Tags': props<{ studysetId: number; tagData: StudysetTagData; contentFilter: TagContentType }>(),
    'Update Tag': props<{ studysetId: number; tag: Tag; contentFilter: TagContentType }>(),
    'Apply Tag Flashcard Update': props<{
      studysetId: number;
      update: TagFlashcardUpdate | readonly TagFlashcardUpdate[];
    }>(),
    'Remove Tags For Studyset': props<{ studysetId: number }>(),
  },
});

const initialState: TagsState = {};
const emptyEntry: TagsEntry = { allParentTags: {}, studysetTags: {}, untaggedItemsCount: 0, loaded: false };
const noTags: Required<StudysetTagData> = { allParentTags: [], studysetTags: [], untaggedItemsCount: 0 };

export const tagsFeature = createFeature({
  name: 'tags',
  reducer: createReducer(
    initialState,
    on(TagsActions.setTags, (state, { studysetId, tagData, contentFilter }): TagsState =>
      changeEntry(state, studysetId, contentFilter, () => ({
        allParentTags: tagsById(tagData.allParentTags),
        studysetTags: tagsById(tagData.studysetTags),
        untaggedItemsCount: tagData.untaggedItemsCount ?? 0,
        loaded: true,
      })),
    ),
    on(TagsActions.updateTag, (state, { studysetId, tag, contentFilter }): TagsState =>
      changeEntry(state, studysetId, contentFilter, (entry) => ({
        ...entry,
        allParentTags: { ...entry.allParentTags, [tag.id]: tag },
        studysetTags: { ...entry.studysetTags, [tag.id]: tag },
      })),
    ),
    on(TagsActions.applyTagFlashcardUpdate, (state, { studysetId, update }): TagsState =>
      changeEntry(state, studysetId, TagContentType.FLASHCARDS, (entry) =>
        countTags(entry, isList(update) ? update : [update]),
      ),
    ),
    on(TagsActions.removeTagsForStudyset, (state, { studysetId }): TagsState => withoutKey(state, studysetId)),
    on(UserActions.logout, (): TagsState => initialState),
  ),
  extraSelectors: ({ selectTagsState }) => {
    const selectEntry = (studysetId: number, contentType: TagContentType) =>
      createSelector(selectTagsState, (state) => state[studysetId]?.[contentType]);
    return {
      selectTags: (studysetId: number, contentType: TagContentType) =>
        createSelector(selectEntry(studysetId, contentType), (entry) =>
          entry
            ? {
                allParentTags: Object.values(entry.allParentTags),
                studysetTags: Object.values(entry.studysetTags),
                untaggedItemsCount: entry.untaggedItemsCount,
              }
            : noTags,
        ),
      selectTagsLoaded: (studysetId: number, contentType: TagContentType) =>
        createSelector(selectEntry(studysetId, contentType), (entry) => !!entry?.loaded),
    };
  },
});

function changeEntry(
  state: TagsState,
  studysetId: number,
  contentType: TagContentType,
  change: (entry: TagsEntry) => TagsEntry,
): TagsState {
  const entries = state[studysetId] ?? { flashcards: emptyEntry, exercises: emptyEntry };
  return { ...state, [studysetId]: { ...entries, [contentType]: change(entries[contentType]) } };
}
