import { mapperOf, readList } from '@/core/util/key-mapping';

/** The result of a quiz that was taken to its end. */
export interface QuizHistory {
  readonly id: number;
  /** In percent. */
  readonly score: number;
  readonly createdAt: string;
  readonly studysetId: number;
}

const Entry = mapperOf<Omit<QuizHistory, 'studysetId'>>({ id: 'id', score: 'score', createdAt: 'created_at' });

export const QuizHistory = {
  listFromJson: (json: unknown, studysetId: number): QuizHistory[] =>
    readList(json, Entry.fromJson).map((entry) => ({ ...entry, studysetId })),
};
