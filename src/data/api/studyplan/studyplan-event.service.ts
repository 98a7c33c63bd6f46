/*
 * Sends study plan changes to the server and puts each answer into the store, so that screens read
 * events from the store alone. A year is loaded when the store does not have it yet, and a write
 * changes the store only after the server has taken it. Loads and writes can overlap: they share a
 * counter of finished writes, by which a load notices that its answer may be out of date. Answers
 * pass a check for the same user before they touch the counter or the store.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, defer, map, switchMap, take, tap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { BaseService } from '@/core/http/base.service';
import { CreateOnceService, wasMadeSince } from '@/core/http/create-once.service';
import { Json } from '@/core/util/key-mapping';
import { switchToVoidOnce, voidOnce$ } from '@/core/util/stream-operators';
import { StudyplanStoreFacade } from '@/data/store/studyplan/studyplan-store.facade';
import { StudyplanEvent, StudyplanEventInput } from '@/models/studyplan-event';

/** Reads and writes the study plan, and keeps the store in step. */
@Injectable({ providedIn: 'root' })
export class StudyplanEventService {
  private readonly baseService = inject(BaseService);
  private readonly createOnceService = inject(CreateOnceService);
  private readonly authStore = inject(AuthStore);
  private readonly studyplanStoreFacade = inject(StudyplanStoreFacade);
  /**
   * Goes up with each write that the server has answered. Only a difference between two readings
   * matters, not the number itself.
   */
  private changeCount = 0;

  /** Asks for a year only once. Emits when its events are in the store. */
  fetchStudyplanEvents(year: number): Observable<void> {
    // One look at the store decides. Without take(1) the stream would stay subscribed to the store
    // and run the switch again when the year is filed.
    return this.studyplanStoreFacade.eventsFetchedForYear(year).pipe(
      take(1),
      switchMap((isFetched) => (isFetched ? voidOnce$ : this.requestYear(year))),
    );
  }

  createStudyplanEvent(input: StudyplanEventInput): Observable<StudyplanEvent> {
    const created$ = this.createOnceService.create({
      path: 'studyplan-events/',
      body: StudyplanEvent.toPatchJson(input),
      serialize: StudyplanEvent.fromJson,
      // Tells an event that an earlier try has already made by its name and by a creation time
      // since that try. It reads the year from the server, as the store cannot know of an event
      // whose answer was lost.
      find: (firstTry) =>
        this.getYear(input.date.year).pipe(
          map((events) =>
            events.find(({ name, createdAt }) => name === input.name && wasMadeSince(firstTry, createdAt)),
          ),
        ),
    });
    return this.save(created$);
  }
  updateStudyplanEvent(id: number, input: StudyplanEventInput): Observable<StudyplanEvent> {
    const body = StudyplanEvent.toPatchJson(input);
    return this.save(this.baseService.patch<Json>(`studyplan-events/${id}/`, body).pipe(map(StudyplanEvent.fromJson)));
  }
  deleteStudyplanEvent(event: StudyplanEvent): Observable<void> {
    return this.baseService.delete(`studyplan-events/${event.id}/`, '').pipe(
      this.authStore.onlyForSameUser(),
      tap(() => {
        // Runs only on success, so a failed deletion leaves the event in the store and does not
        // make a running load start over.
        this.changeCount++;
        this.studyplanStoreFacade.removeStudyplanEvent(event);
      }),
      switchToVoidOnce(),
    );
  }

  /**
   * Shared by creation and update. The event that is stored is the one from the answer, not the
   * input.
   */
  private save(saved$: Observable<StudyplanEvent>): Observable<StudyplanEvent> {
    return saved$.pipe(
      this.authStore.onlyForSameUser(),
      tap((event) => {
        this.changeCount++;
        this.studyplanStoreFacade.upsertStudyplanEvent(event);
      }),
    );
  }

  private requestYear(year: number): Observable<void> {
    // Deferred so that the counter is read on subscription, for each try anew. If it is 3 at the
    // start and a creation makes it 4, the answer is dropped and the next try starts from 4.
    return defer(() => {
      const changesBefore = this.changeCount;
      return this.getYear(year).pipe(
        this.authStore.onlyForSameUser(),
        switchMap((events) => {
          // What was changed meanwhile may be missing in this answer, and would leave the store
          if (this.changeCount !== changesBefore) return this.requestYear(year);
          this.studyplanStoreFacade.setStudyplanEvents(events, year);
          return voidOnce$;
        }),
      );
    });
  }

  private getYear(year: number): Observable<readonly StudyplanEvent[]> {
    return this.baseService.get('studyplan-events/', { params: { year } }).pipe(map(StudyplanEvent.listFromJson));
  }
}
