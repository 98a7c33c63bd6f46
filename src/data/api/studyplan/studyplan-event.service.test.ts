/*
 * Drives the real service against a faked HTTP backend and the real study plan reducer, so that a
 * test can answer a request by hand and then read what the store has made of it. Requests stay
 * open until they are flushed, which lets a test choose the order in which answers arrive. The
 * helpers read the store through its facade, as a caller would.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { StudyplanStoreFacade } from '@/data/store/studyplan/studyplan-store.facade';
import { studyplanFeature } from '@/data/store/studyplan/studyplan.slice';
import { StudyplanEventInput } from '@/models/studyplan-event';
import { StudyplanEventService } from './studyplan-event.service';

const event = (id: number, date: string) => ({ id, name: `Event ${id}`, date });
/**
 * Months count from 0: month 2 is March, which is sent as '2024-3-5' and comes back as
 * '2024-03-05'.
 */
const input: StudyplanEventInput = { name: 'Exam', date: { day: 5, month: 2, year: 2024 }, reminderDays: [] };

describe('StudyplanEventService', () => {
  let http: HttpTestingController;
  let service: StudyplanEventService;

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ [studyplanFeature.name]: studyplanFeature.reducer }),
        { provide: EnvironmentBase, useValue: environment },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    service = TestBed.inject(StudyplanEventService);
  });

  // Fails unless exactly one such request is open, and takes it off the open ones. A second
  // request for the same year therefore needs a second call.
  const expectYear = (year = 2024) => http.expectOne(`/api/studyplan-events/?year=${year}`);
  const eventsOn = async (day: number, month = 2, year = 2024) => {
    const date = { day, month, year };
    const events = await firstValueFrom(TestBed.inject(StudyplanStoreFacade).studyplanEventsForCalendarDate(date));
    return events.map(({ id }) => id);
  };
  const highlighted = () => firstValueFrom(TestBed.inject(StudyplanStoreFacade).studyplanCalendarDatesMap$);

  it('asks for a year until there is an answer, and files each event under the day that it names', async () => {
    // Without an error handler RxJS would report the failure as an unhandled error, outside this
    // test.
    service.fetchStudyplanEvents(2024).subscribe({ error: () => undefined });
    expectYear().flush(null, { status: 500, statusText: 'Error' });
    service.fetchStudyplanEvents(2024).subscribe();
    // Event 2 carries midnight in UTC. Read as a local time it would fall on 4 March west of
    // Greenwich, so the day has to come from the text.
    expectYear().flush([event(1, '2024-03-05'), event(2, '2024-03-05T00:00:00Z'), event(3, '2024-12-31')]);
    service.fetchStudyplanEvents(2024).subscribe();
    // Proves that the third fetch sent nothing, as a request that is still open would fail here.
    http.verify();
    expect([await eventsOn(5), await eventsOn(31, 11)]).toEqual([[1, 2], [3]]);
  });

  it('moves an event whose day has changed to the front, keeps others in their place, and forgets empty days', async () => {
    service.fetchStudyplanEvents(2024).subscribe();
    expectYear().flush([event(1, '2024-03-05'), event(2, '2024-03-06'), event(3, '2024-03-06')]);
    const answerChange = (id: number, date: string) => {
      service.updateStudyplanEvent(id, input).subscribe();
      http.expectOne(`/api/studyplan-events/${id}/`).flush(event(id, date));
    };
    // Event 3 keeps its day and so stays behind event 2. Event 1 then comes over from day 5 and
    // goes to the front, which gives 1, 2, 3.
    answerChange(3, '2024-03-06');
    answerChange(1, '2024-03-06');
    expect([await eventsOn(5), await eventsOn(6)]).toEqual([[], [1, 2, 3]]);
    expect(await highlighted()).toEqual({ 2024: { 2: [{ day: 6, month: 2, year: 2024 }] } });
    // The store needs the date to find the day that an event is filed under. With the last event
    // the day, its month and its year all leave the map.
    for (const { id, date } of [1, 2, 3].map((id) => event(id, '2024-03-06'))) {
      service.deleteStudyplanEvent({ id, date, name: '', createdAt: '' }).subscribe();
      http.expectOne(`/api/studyplan-events/${id}/`).flush(null);
    }
    expect(await highlighted()).toEqual({});
  });

  it('does not lose an event that is saved while its year is still on the way', async () => {
    service.fetchStudyplanEvents(2024).subscribe();
    // Holds the first request open, so that the creation is answered before it.
    const older = expectYear();
    service.createStudyplanEvent(input).subscribe();
    http.expectOne('/api/studyplan-events/').flush(event(7, '2024-03-05'));
    // This empty answer is older than event 7. It is dropped and the year is asked for again,
    // which is the request that is flushed below.
    older.flush([]);
    expect(await eventsOn(5)).toEqual([7]);
    expectYear().flush([event(7, '2024-03-05')]);
    expect(await eventsOn(5)).toEqual([7]);
  });

  // Each row holds the changes to the input and the part of the body that they lead to. In the
  // first, a time without days is sent as null. toEqual takes an undefined property for a missing
  // one, so a studyset_id with a value would fail there.
  it.each<[Partial<StudyplanEventInput>, object]>([
    [
      { reminderTime: '09:00', studysetId: null },
      { reminder_days: [], reminder_time: null },
    ],
    [
      { reminderDays: [1, 7], reminderTime: '09:00', studysetId: 4 },
      { reminder_days: [1, 7], reminder_time: '09:00', studyset_id: 4 },
    ],
  ])('sends a time only beside days, and a studyset only when there is one', (changes, body) => {
    service.createStudyplanEvent({ ...input, ...changes }).subscribe();
    const { request } = http.expectOne('/api/studyplan-events/');
    expect(request.body).toEqual({ name: 'Exam', date: '2024-3-5', ...body });
  });
});
