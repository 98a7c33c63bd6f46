import { Injectable } from '@angular/core';
import { BehaviorSubject, Observable, Subject, distinctUntilChanged, map, scan, startWith } from 'rxjs';

type Ids = ReadonlyMap<number, number>;

/** The ids of the server, by those that the device had given before. */
export interface ReplacedIds {
  readonly studysets: Ids;
  readonly flashcards: Ids;
  readonly tags: Ids;
}

/**
 * What was made without a connection gets other ids from the server with the next synchronisation. Open pages go on with
 * those; the device gives no id twice while the app runs.
 */
@Injectable({ providedIn: 'root' })
export class ServerIdsService {
  private readonly studysetIds$ = new BehaviorSubject<Ids>(new Map());
  private readonly replaced = new Subject<ReplacedIds>();

  /** For lists and editors that show such cards. The device and the store have them under the new ids. */
  readonly replaced$ = this.replaced.asObservable();

  announce(ids: ReplacedIds): void {
    this.studysetIds$.next(new Map([...this.studysetIds$.value, ...ids.studysets]));
    this.replaced.next(ids);
  }

  /** The id that an address names, or the server's. */
  getStudysetId(id: number): number {
    return this.studysetIds$.value.get(id) ?? id;
  }
  /** Emits again when the server gives one. */
  followStudysetId(id: number): Observable<number> {
    return this.studysetIds$.pipe(
      map(() => this.getStudysetId(id)),
      distinctUntilChanged(),
    );
  }

  /** For a page that shows the card. */
  followFlashcardId(id: number): Observable<number> {
    return this.replaced$.pipe(
      scan((current, { flashcards }) => flashcards.get(current) ?? current, id),
      startWith(id),
      distinctUntilChanged(),
    );
  }
}
