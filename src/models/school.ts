/*
 * Reads class levels and school types from the backend's JSON and offers the fixed levels 5 to 13
 * for choosing. A school type nests its levels, so `SchoolType.fromJson` converts them with
 * `ClassLevel.listFromJson` and passes the result in as an override.
 */
import { Json, KeyMapping, fromJsonWithKeyMapping, mapperOf } from '@/core/util/key-mapping';

export interface ClassLevel {
  readonly id: number;
  readonly label: string;
  readonly value: number;
}

const ClassLevelMapper = mapperOf<ClassLevel>({ id: 'id', label: 'label', value: 'value' });

export const ClassLevel = {
  ...ClassLevelMapper,
  listFromJson: (json: readonly Json[]): ClassLevel[] => json.map(ClassLevelMapper.fromJson),
};

/** Those that a pupil can choose. */
export const ClassLevels: readonly ClassLevel[] = [5, 6, 7, 8, 9, 10, 11, 12, 13].map((level) => ({
  id: level,
  label: `${level}.`,
  value: level,
}));
/**
 * Lies outside the ids 5 to 13 of `ClassLevels`, so it can't be mistaken for one of them.
 */
export const CLASS_LEVEL_OTHER_ID = -1;

export const SchoolTypeId = { OTHER: -1, UK_SIXTH_FORM: 8, US_HIGH_SCHOOL: 10 } as const;

export interface SchoolType {
  readonly id: number;
  readonly name: string;
  readonly countryId?: number;
  readonly classLevels: readonly ClassLevel[];
  readonly colorId?: number;
  readonly iconName?: string;
}

const schoolTypeKeyMapping: KeyMapping<SchoolType> = {
  id: 'id',
  name: 'name',
  countryId: 'country',
  classLevels: 'class_levels',
  colorId: 'colorId',
  iconName: 'icon_name',
};

export const SchoolType = {
  // The JSON has to hold a list under `class_levels`: `listFromJson` calls `map` on it directly,
  // so null or a missing key throws.
  fromJson: (json: Json): SchoolType =>
    fromJsonWithKeyMapping<SchoolType>({
      json,
      keyMapping: schoolTypeKeyMapping,
      overrides: { classLevels: ClassLevel.listFromJson(json['class_levels'] as Json[]) },
    }),
};
