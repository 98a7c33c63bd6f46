/*
 * Reads studysets in a short form, each with its subtopics, from backend JSON.
 */
import { Json, mapperOf, readList } from '@/core/util/key-mapping';

interface LightSubtopic {
  readonly id: number;
  readonly name: string;
  readonly colorId: number;
}

/** The short form in which the user picks a studyset for something. */
export interface LightStudyset extends LightSubtopic {
  readonly maintopicId?: number;
  readonly lastUsed: string;
  readonly subtopics: readonly LightSubtopic[];
}

/**
 * Only fromJson is taken from the mapper, to be exported below and reused for each list entry. No
 * separate mapper is given for the subtopics.
 */
const { fromJson } = mapperOf<LightStudyset>({
  id: 'id',
  name: 'name',
  colorId: 'colorId',
  maintopicId: 'subject_id',
  lastUsed: 'last_used',
  subtopics: 'subtopics',
});

export const LightStudyset = {
  fromJson,
  listFromJson: (json: Json | readonly Json[]): LightStudyset[] => readList(json, fromJson),
};
