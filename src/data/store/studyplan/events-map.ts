/*
 * Reads and changes a calendar of events nested by year, month and day, without altering the map
 * it is given. Changes go through setDay, which rebuilds the path to one day and prunes what has
 * become empty.
 */
import { withoutKey } from '@/core/util/functions';
import { CalendarDate } from '@/models/calendar-date';
import { StudyplanEvent } from '@/models/studyplan-event';

type Events = readonly StudyplanEvent[];
/** By month (0 to 11) and day. */
type EventsOfYear = Readonly<Record<number, Readonly<Record<number, Events>>>>;
/** Days, months and years without events are left out. */
export type EventsMap = Readonly<Record<number, EventsOfYear>>;

export function eventsOfDay(map: EventsMap, { year, month, day }: CalendarDate): Events {
  return map[year]?.[month]?.[day] ?? [];
}

/**
 * Ignores the year of the events, so the caller must pass those of a single year.
 */
export function groupByDay(events: Events): EventsOfYear {
  const months: Record<number, Record<number, StudyplanEvent[]>> = {};
  for (const event of events) {
    const { month, day } = CalendarDate.fromText(event.date);
    ((months[month] ??= {})[day] ??= []).push(event);
  }
  return months;
}

/** Keeps its place on the same day, and comes first on another one. */
export function upsertEvent(map: EventsMap, event: StudyplanEvent): EventsMap {
  // Searches the whole map by id, because the new date does not tell where the event stood before.
  const previous = allEvents(map).find(({ id }) => id === event.id);
  const hasMoved = !!previous && previous.date !== event.date;
  // Removal needs the previous event, since removeEvent looks only at the day of the event it
  // gets. Without this step a moved event would appear on both days.
  const rest = hasMoved ? removeEvent(map, previous) : map;
  const date = CalendarDate.fromText(event.date);
  const events = eventsOfDay(rest, date);
  const isThere = events.some(({ id }) => id === event.id);
  return setDay(
    rest,
    date,
    isThere ? events.map((other) => (other.id === event.id ? event : other)) : [event, ...events],
  );
}

export function removeEvent(map: EventsMap, { id, date: text }: StudyplanEvent): EventsMap {
  const date = CalendarDate.fromText(text);
  return setDay(
    map,
    date,
    eventsOfDay(map, date).filter((event) => event.id !== id),
  );
}

/** What was planned for a studyset stays when that is deleted, and leads nowhere any more. */
export function unlinkStudyset(map: EventsMap, studysetId: number): EventsMap {
  // The date does not change, so each upsert replaces the event in its place.
  return allEvents(map)
    .filter((event) => event.studysetId === studysetId)
    .reduce((rest, event) => upsertEvent(rest, { ...event, studysetId: undefined }), map);
}

function allEvents(map: EventsMap): Events {
  return Object.values(map)
    .flatMap((months) => Object.values(months))
    .flatMap((days) => Object.values(days).flat());
}

/**
 * Builds from the inside out: when the last event of a day goes, the day is dropped, then its
 * month and year if nothing else is in them.
 */
function setDay(map: EventsMap, { year, month, day }: CalendarDate, events: Events): EventsMap {
  const days = setUnlessEmpty(map[year]?.[month], day, events);
  return setUnlessEmpty(map, year, setUnlessEmpty(map[year], month, days));
}

function setUnlessEmpty<Value extends object>(
  record: Readonly<Record<number, Value>> = {},
  key: number,
  value: Value,
): Readonly<Record<number, Value>> {
  // Object.keys serves both lists of events and nested records, as an empty array has no keys
  // either.
  return Object.keys(value).length ? { ...record, [key]: value } : withoutKey(record, key);
}
