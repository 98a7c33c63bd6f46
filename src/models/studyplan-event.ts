import { Json, isList, mapperOf } from '@/core/util/key-mapping';
import { CalendarDate } from './calendar-date';

/** An exam or a time to study in the user's plan. */
export interface StudyplanEvent {
  readonly id: number;
  readonly name: string;
  /** The day as the backend writes it. Read it with `CalendarDate.fromText`. */
  readonly date: string;
  readonly createdAt: string;
  /** Weekdays in ascending order; 1 is Monday, 7 Sunday. */
  readonly reminderDays?: readonly number[];
  /** Hours and minutes, and perhaps seconds; only beside reminder days. */
  readonly reminderTime?: string;
  readonly studysetId?: number;
}

/** What the user enters. */
export interface StudyplanEventInput {
  readonly name: string;
  readonly date: CalendarDate;
  readonly reminderDays: readonly number[];
  readonly reminderTime?: string | null;
  readonly studysetId?: number | null;
}

const { fromJson } = mapperOf<StudyplanEvent>({
  id: 'id',
  name: 'name',
  date: 'date',
  createdAt: 'created',
  reminderDays: 'reminder_days',
  reminderTime: 'reminder_time',
  studysetId: 'studyset_id',
});

export const StudyplanEvent = {
  fromJson,
  /** Only a bare list holds events. */
  listFromJson: (json: unknown): StudyplanEvent[] => (isList(json) ? (json as Json[]).map(fromJson) : []),

  toPatchJson({ name, date, reminderDays, reminderTime, studysetId }: StudyplanEventInput): Json {
    return {
      name,
      date: `${date.year}-${date.month + 1}-${date.day}`,
      reminder_days: reminderDays,
      reminder_time: reminderDays.length ? reminderTime : null,
      ...(studysetId && { studyset_id: studysetId }),
    };
  },
};
