import { createActionGroup, createFeature, createReducer, emptyProps, on } from '@ngrx/store';
import { StudyplanEvent } from '@/models/studyplan-event';

export interface StudyplanState {
  /** By year, month (0 to 11) and day (1 to 31). */
  readonly eventsMap: Readonly<
    Record<number, Readonly<Record<number, Readonly<Record<number, readonly StudyplanEvent[]>>>>>
  >;
  readonly eventsFetchedForYears: Readonly<Record<number, true>>;
}

export const StudyplanActions = createActionGroup({
  source: 'STUDYPLAN',
  events: {
    'Clear Studyplan events': emptyProps(),
  },
});

const initialState: StudyplanState = { eventsMap: {}, eventsFetchedForYears: {} };

export const studyplanFeature = createFeature({
  name: 'studyplan',
  reducer: createReducer(
    initialState,
    on(StudyplanActions.clearStudyplanEvents, (): StudyplanState => initialState),
  ),
});
