/*
 * Checks that a read started right after an unawaited write, before the database has loaded, waits
 * its turn and finds the row.
 */
import { TestBed } from '@angular/core/testing';
import { Maintopic } from '@/models/maintopic';
import { MaintopicsRepository } from './maintopics.repository';

it('keeps the order of calls that come before the database has loaded', async () => {
  const repository = TestBed.inject(MaintopicsRepository);
  const stored = repository.synchronize([{ id: 3 } as Maintopic]);
  expect(await repository.getMaintopics()).toEqual([{ id: 3 }]);
  await stored;
});
