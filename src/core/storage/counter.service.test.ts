/*
 * Checks the counters through the service and as raw text in the local storage, filled beforehand
 * as an earlier run would leave it.
 */
import { TestBed } from '@angular/core/testing';
import { CounterService } from './counter.service';

it('counts each key on its own, beyond the run of the app', () => {
  localStorage.setItem('counter', '{"create_summary":2}');
  const service = TestBed.inject(CounterService);
  // A missing key counts as 0, so 0 + 1 = 1, then 1 + 3 = 4.
  expect([service.add('upload_document'), service.add('upload_document', 3)]).toEqual([1, 4]);
  expect([service.get('create_summary'), service.get('manuallyCreatedFlashcards')]).toEqual([2, 0]);
  expect(localStorage.getItem('counter')).toBe('{"create_summary":2,"upload_document":4}');
});
