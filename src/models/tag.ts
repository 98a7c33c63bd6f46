import { Json, mapperOf, readList } from '@/core/util/key-mapping';

/** A label that users put on flashcards and exercises of a studyset. */
export interface Tag {
  readonly id: number;
  readonly name: string;
  readonly colorId: number;
  /** How many flashcards of the studyset carry it. */
  readonly flashcardCount: number;
  /** Id of the user. */
  readonly creator?: number;
}

/** The filter entry for what has no tag. */
export const TAG_ID_NO_TAGS = -1;

const TagMapper = mapperOf<Tag>(
  // The backend spells this one key in British English.
  { id: 'id', name: 'name', colorId: 'colour', flashcardCount: 'flashcards_count', creator: 'creator' },
  { flashcardCount: 0 },
);

export const Tag = {
  ...TagMapper,
  listFromJson(json: unknown): Tag[] {
    return readList(json, TagMapper.fromJson);
  },
};

/** The tags that a studyset offers. */
export interface StudysetTagData {
  /** Those that a card of the studyset can get. */
  readonly allParentTags: readonly Tag[];
  /** Those in use. */
  readonly studysetTags: readonly Tag[];
  /** The device does not count them. */
  readonly untaggedItemsCount?: number;
}

export const StudysetTagData = {
  fromJson(json: Json): StudysetTagData {
    return {
      allParentTags: Tag.listFromJson(json['all_parent_tags']),
      studysetTags: Tag.listFromJson(json['studyset_tags']),
      untaggedItemsCount: json['untagged_items_count'] as number,
    };
  },
};

/** What the tags are on. */
export const TagContentType = { FLASHCARDS: 'flashcards', EXERCISES: 'exercises' } as const;
export type TagContentType = (typeof TagContentType)[keyof typeof TagContentType];
