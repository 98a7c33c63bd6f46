/*
 * Takes the service through three fetches in a row: one that ends without a value, one that fails
 * and one that succeeds. Its subscribers stay on throughout, so the arrays show what screens would
 * have seen over time. The order matters, since the success has to clear the error that the
 * failure left.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, Observable, firstValueFrom, lastValueFrom, of, throwError } from 'rxjs';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { voidOnce$ } from '@/core/util/stream-operators';
import { MaintopicsProxyService } from '@/data/api/maintopics/maintopics-proxy.service';
import { SynchronizationBaseService } from '@/data/device/synchronization-base.service';
import { FetchStudysetsService } from './fetch-studysets.service';
import { StudysetsService } from './studysets.service';

it('tells whether the library is there, and of a failure until the next success', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Read anew at each getStudysets call, so assigning it sets the outcome of the next fetch. EMPTY
  // completes without a value.
  let studysets$: Observable<unknown> = EMPTY;
  const triggerSynchronizeAll = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: MaintopicsProxyService, useValue: { fetchMaintopicsIfNecessary: () => voidOnce$ } },
      { provide: StudysetsService, useValue: { getStudysets: () => studysets$ } },
      { provide: SynchronizationBaseService, useValue: { triggerSynchronizeAll } },
    ],
  });
  const service = TestBed.inject(FetchStudysetsService);
  const loading: boolean[] = [];
  const errors: unknown[] = [];
  const listChanged = vi.fn();
  service.studysetsLoading$.subscribe((isLoading) => loading.push(isLoading));
  service.fetchStudysetsError$.subscribe((error) => errors.push(error));
  TestBed.inject(StudysetMessageService).onStudysetListChanged().subscribe(listChanged);

  expect(await lastValueFrom(service.fetchMaintopicsAndStudysets())).toBe(false);
  // The first false is the state before any fetch.
  expect(loading).toEqual([false, true, false]);

  studysets$ = throwError(() => 'no network');
  // With false no loading is shown. The closing false repeats the last value and is dropped, so
  // the array still has three entries further down.
  expect(await lastValueFrom(service.fetchMaintopicsAndStudysets(false))).toBe(false);
  // A late subscriber still gets the failure, as it is kept until a success.
  expect(await firstValueFrom(service.fetchStudysetsError$)).toBe('no network');
  expect(listChanged).not.toHaveBeenCalled();

  studysets$ = of([]);
  expect(await lastValueFrom(service.fetchMaintopicsAndStudysets(false))).toBe(true);
  // Would add a second 'no network' if the success had not cleared it.
  service.fetchStudysetsError$.subscribe((error) => errors.push(error));
  expect(errors).toEqual(['no network']);
  expect(loading).toHaveLength(3);
  expect(listChanged).toHaveBeenCalledOnce();
  expect(triggerSynchronizeAll).toHaveBeenCalledOnce();
});
