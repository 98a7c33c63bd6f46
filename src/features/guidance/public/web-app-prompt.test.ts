/*
 * Creates a web app prompt under fake timers, with the note counter, the stored flag and the
 * user's platforms set beforehand, and counts how often the modal opens.
 */
import { TestBed } from '@angular/core/testing';
import { EMPTY, of } from 'rxjs';
import { CounterKey, CounterService } from '@/core/storage/counter.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { TryWebModalService } from '@/ui/widgets/try-web-modal/try-web-modal.service';
import { WebAppPrompt } from './web-app-prompt';

beforeEach(() => {
  localStorage.clear();
  // Needs to be in place before schedule is called, as the test moves the clock by hand.
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

it.each([
  ['after the first note', { notes: 1 }, 1],
  ['not before it', { notes: 0 }, 0],
  ['not after the second', { notes: 2 }, 0],
  ['not to users of the web app', { notes: 1, usedPlatforms: ['ios', 'web'] }, 0],
  ['once', { notes: 1, wasShown: true }, 0],
])('the web app is offered %s', (_, { notes, usedPlatforms = ['ios'], wasShown = false }: Situation, times) => {
  const openNoteThemedModal = vi.fn(() => EMPTY);
  TestBed.configureTestingModule({
    providers: [
      { provide: TryWebModalService, useValue: { openNoteThemedModal } },
      { provide: UserStoreFacade, useValue: { user$: of({ usedPlatforms }) } },
    ],
  });
  TestBed.inject(CounterService).add(CounterKey.CREATE_SUMMARY, notes);
  if (wasShown) localStorage.setItem(AppStorageKey.WEBAPP_FEATURE_PROMPT_NOTES, 'true');
  const prompt = TestBed.runInInjectionContext(() => new WebAppPrompt('notes'));
  prompt.schedule();
  // The second call must not lead to a second modal.
  prompt.schedule();
  // The offer is due at exactly 3000 ms: nothing may open at 2999, and the last millisecond brings
  // it.
  vi.advanceTimersByTime(2999);
  expect(openNoteThemedModal).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(openNoteThemedModal).toHaveBeenCalledTimes(times);
});

/**
 * Fields left out fall back to an iOS user who has not seen the prompt.
 */
interface Situation {
  readonly notes: number;
  readonly usedPlatforms?: readonly string[];
  readonly wasShown?: boolean;
}
