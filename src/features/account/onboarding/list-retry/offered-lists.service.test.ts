/*
 * Follows three lists through one retry: the first loads at once, the second ends empty, the third
 * fails and then answers late.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Observable, Subject, defer, of, throwError } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { OfferedListsService } from './offered-lists.service';

it('fetches again only what is missing, and says so until it is there', () => {
  TestBed.configureTestingModule({
    providers: [OfferedListsService, { provide: LoggerService, useValue: { error: vi.fn() } }],
  });
  const lists = TestBed.inject(OfferedListsService);
  const shown: Record<string, string[]> = {};
  // Each subscription takes the next answer, so a retry gets the second. 'states' has just one:
  // fetched again, it would add a 'nothing' and break the last expectation.
  const load = (name: string, ...answers: Observable<string>[]) =>
    defer(() => answers.shift()!)
      .pipe(lists.orRetry('nothing'))
      .subscribe((list) => (shown[name] = [...(shown[name] ?? []), list]));
  const late$ = new Subject<string>();

  load('states', of('all'));
  expect(lists.areMissing()).toBe(false);
  // As in a maintenance
  load('schools', EMPTY, of('all'));
  load(
    'exams',
    throwError(() => 'no network'),
    late$,
  );
  expect([lists.areMissing(), lists.areLoading()]).toEqual([true, false]);
  lists.retry();
  // 'schools' is already there, as of() answers within retry(); 'exams' still waits for late$.
  expect([lists.areMissing(), lists.areLoading()]).toEqual([true, true]);
  late$.next('all');
  expect(lists.areMissing()).toBe(false);
  expect(shown).toEqual({ states: ['all'], schools: ['nothing', 'all'], exams: ['nothing', 'all'] });
});
