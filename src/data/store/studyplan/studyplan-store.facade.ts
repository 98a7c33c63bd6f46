/*
 * Offers the study plan to the rest of the app: observables for reading, dispatched actions for
 * writing. Creating the service also adds the slice and the effect that clears it on logout.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { StoreFacade } from '@/core/util/store.facade';
import { CalendarDate } from '@/models/calendar-date';
import { StudyplanEvent } from '@/models/studyplan-event';
import { StudyplanLogoutEffects } from './studyplan-logout.effects';
import { StudyplanActions, studyplanFeature } from './studyplan.slice';

@Injectable({ providedIn: 'root' })
export class StudyplanStoreFacade extends StoreFacade {
  /**
   * Created before the constructor body adds the slice, which works because select reads nothing
   * until someone subscribes.
   */
  readonly studyplanCalendarDatesMap$ = this.store.select(studyplanFeature.selectCalendarDatesMap);

  constructor() {
    super();
    this.addSlice(studyplanFeature, StudyplanLogoutEffects);
  }

  /** Also empty while the year has not been fetched. */
  studyplanEventsForCalendarDate(date: CalendarDate): Observable<readonly StudyplanEvent[]> {
    return this.store.select(studyplanFeature.selectEventsForCalendarDate(date));
  }
  /**
   * Tells a year without events from one that has not been loaded.
   */
  eventsFetchedForYear(year: number): Observable<boolean> {
    return this.store.select(studyplanFeature.selectEventsFetchedForYear(year));
  }

  /**
   * Replaces whatever the store holds for that year.
   */
  setStudyplanEvents(studyplanEvents: readonly StudyplanEvent[], year: number): void {
    this.dispatch(StudyplanActions.setStudyplanEvents({ studyplanEvents, year }));
  }
  upsertStudyplanEvent(studyplanEvent: StudyplanEvent): void {
    this.dispatch(StudyplanActions.upsertStudyplanEvent({ studyplanEvent }));
  }
  /**
   * The event must carry the date under which it is stored, since only that day is searched.
   */
  removeStudyplanEvent(studyplanEvent: StudyplanEvent): void {
    this.dispatch(StudyplanActions.removeStudyplanEvent({ studyplanEvent }));
  }
}
