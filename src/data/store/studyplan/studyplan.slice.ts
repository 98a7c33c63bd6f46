/*
 * Keeps the events of the study plan by day, and notes for which years they have been fetched. The
 * reducer leaves the work on the nested map to the functions of events-map and swaps in the map
 * they return. Selectors derive the events of one day and the days that have events.
 */
import { createActionGroup, createFeature, createReducer, createSelector, emptyProps, on, props } from '@ngrx/store';
import { CalendarDate } from '@/models/calendar-date';
import { StudyplanEvent } from '@/models/studyplan-event';
import { StudysetsActions } from '../studysets/studysets.slice';
import { EventsMap, eventsOfDay, groupByDay, removeEvent, unlinkStudyset, upsertEvent } from './events-map';

export interface StudyplanState {
  readonly eventsMap: EventsMap;
  /**
   * Needed beside the map, because a fetched year may have no events, and an upsert can put an
   * event into a year that was never fetched.
   */
  readonly eventsFetchedForYears: Readonly<Record<number, true>>;
}

/** By year and month (0 to 11): the days that have events. */
export type CalendarDatesMap = Readonly<Record<number, Readonly<Record<number, readonly CalendarDate[]>>>>;

export const StudyplanActions = createActionGroup({
  source: 'STUDYPLAN',
  events: {
    'Set Studyplan Events': props<{ studyplanEvents: readonly StudyplanEvent[]; year: number }>(),
    'Upsert Studyplan Event': props<{ studyplanEvent: StudyplanEvent }>(),
    'Remove Studyplan Event': props<{ studyplanEvent: StudyplanEvent }>(),
    'Clear Studyplan events': emptyProps(),
  },
});

const initialState: StudyplanState = { eventsMap: {}, eventsFetchedForYears: {} };

/**
 * Setting a year replaces it as a whole and marks it as fetched, even with an empty list; other
 * years stay. Deleting a studyset reaches this reducer through the action of the studysets slice,
 * so the link is cleared without an action of its own.
 */
export const studyplanFeature = createFeature({
  name: 'studyplan',
  reducer: createReducer(
    initialState,
    on(
      StudyplanActions.setStudyplanEvents,
      ({ eventsMap, eventsFetchedForYears }, { studyplanEvents, year }): StudyplanState => ({
        eventsMap: { ...eventsMap, [year]: groupByDay(studyplanEvents) },
        eventsFetchedForYears: { ...eventsFetchedForYears, [year]: true },
      }),
    ),
    on(StudyplanActions.upsertStudyplanEvent, (state, { studyplanEvent }): StudyplanState => ({
      ...state,
      eventsMap: upsertEvent(state.eventsMap, studyplanEvent),
    })),
    on(StudyplanActions.removeStudyplanEvent, (state, { studyplanEvent }): StudyplanState => ({
      ...state,
      eventsMap: removeEvent(state.eventsMap, studyplanEvent),
    })),
    on(StudysetsActions.deleteStudyset, (state, { studyset }): StudyplanState => ({
      ...state,
      eventsMap: unlinkStudyset(state.eventsMap, studyset.id),
    })),
    on(StudyplanActions.clearStudyplanEvents, (): StudyplanState => initialState),
  ),
  extraSelectors: ({ selectEventsMap, selectEventsFetchedForYears }) => ({
    selectCalendarDatesMap: createSelector(selectEventsMap, toCalendarDatesMap),
    // Adding, changing or removing an event leaves the lists of other days as the same arrays, so
    // a day with events does not emit again for a change elsewhere.
    selectEventsForCalendarDate: (date: CalendarDate) =>
      createSelector(selectEventsMap, (eventsMap) => eventsOfDay(eventsMap, date)),
    selectEventsFetchedForYear: (year: number) => createSelector(selectEventsFetchedForYears, (years) => !!years[year]),
  }),
});

/**
 * Turns the keys back into dates: an event under year 2025, month 2, day 5 gives { day: 5, month:
 * 2, year: 2025 } in the list for 2025 and 2. The days come in ascending order, as JavaScript
 * lists integer keys that way.
 */
function toCalendarDatesMap(eventsMap: EventsMap): CalendarDatesMap {
  return mapValues(eventsMap, (months, year) =>
    mapValues(months, (days, month) => Object.keys(days).map((day) => ({ day: Number(day), month, year }))),
  );
}

/**
 * Object.entries returns keys as text, so they are made numbers before toResult gets them;
 * otherwise the dates would hold strings.
 */
function mapValues<Value, Result>(
  record: Readonly<Record<number, Value>>,
  toResult: (value: Value, key: number) => Result,
): Readonly<Record<number, Result>> {
  return Object.fromEntries(Object.entries(record).map(([key, value]) => [key, toResult(value, Number(key))]));
}
