/*
 * Maps exam JSON to typed objects, singly or as a list, and names two exam ids.
 */
import { Json, mapperOf } from '@/core/util/key-mapping';

export const ExamId = {
  NONE: -1,
  /** Advanced Placement. */
  AP: 1,
} as const;

/** An exam that pupils of a country prepare for. */
export interface Exam {
  readonly id: number;
  readonly name: string;
  readonly iconName?: string;
  readonly countryId?: number;
  readonly colorId?: number;
}

const ExamMapper = mapperOf<Exam>({
  id: 'id',
  name: 'name',
  iconName: 'icon_name',
  countryId: 'country',
  colorId: 'colorId',
});

export const Exam = {
  ...ExamMapper,
  // Needs a real array, because map is called on it directly; an empty one gives an empty list.
  listFromJson: (json: readonly Json[]): Exam[] => json.map(ExamMapper.fromJson),
};
