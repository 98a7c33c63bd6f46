/*
 * Runs the status service against stubbed answers and a Map in place of local storage, and reads
 * from the dialog mock whether a notice was shown. Each run builds a new service, while the Map
 * outlives it within a test, so several runs in a row behave like restarts on one device.
 */
import { TestBed } from '@angular/core/testing';
import { NEVER, of, throwError } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { BaseService } from '@/core/http/base.service';
import { provideTexts } from '@/core/i18n/texts.testing';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { Json } from '@/core/util/key-mapping';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { StatusService } from './status.service';

/**
 * Group numbers as the backend sends them, in the order that StatusTargetGroup gives them.
 */
const [PUPILS, STUDENTS, ALL] = [0, 1, 2];
const stored = new Map<string, unknown>();
const showCustomDialog = vi.fn();

/** Whether a run of the app shows the notice to a logged-in user. */
function isShown(notice: Json | Error, { isPupil = true } = {}): boolean {
  // The service attaches a catch to the result, so the mock has to return a promise.
  showCustomDialog.mockReset().mockReturnValue(Promise.resolve());
  const answer$ = notice instanceof Error ? throwError(() => notice) : of(notice);
  TestBed.resetTestingModule().configureTestingModule({
    providers: [
      { provide: AuthStore, useValue: { isUserLoggedIn: true } },
      { provide: BaseService, useValue: { get: () => answer$ } },
      {
        provide: BrowserStorageService,
        useValue: {
          getItemLocalStorage: (key: string) => stored.get(key),
          setItemLocalStorage: (key: string, value: unknown) => stored.set(key, value),
        },
      },
      { provide: CustomDialogService, useValue: { showCustomDialog } },
      { provide: LoggerService, useValue: { error: vi.fn() } },
      provideTexts(),
      { provide: UserStoreFacade, useValue: { isPupil$: isPupil ? of(true) : NEVER } },
    ],
  });
  // The stubbed answers arrive synchronously, so the calls can be counted right after this.
  TestBed.inject(StatusService).checkStatus(false);
  return showCustomDialog.mock.calls.length > 0;
}

beforeEach(() => stored.clear());

// The students' notice with both moments set reaches a pupil because showPreSignup overrides the
// group, even after signup.
it.each<[boolean, Json | Error]>([
  [false, {}],
  [false, new Error('offline')],
  [true, { id: 1, show_post_signup: true, target_group: ALL }],
  [true, { id: 1, show_post_signup: true, target_group: PUPILS }],
  [false, { id: 1, show_post_signup: true, target_group: STUDENTS }],
  [true, { id: 1, show_post_signup: true, show_pre_signup: true, target_group: STUDENTS }],
  [false, { id: 1, show_pre_signup: true, target_group: ALL }],
  [false, { id: 1, target_group: ALL }],
])('shows a pupil (%s) the notice %o', (expected, notice) => expect(isShown(notice)).toBe(expected));

// The first run leaves id 7 unhandled because nothing was shown; the second shows it and stores
// [7], which silences the third.
it('shows a notice once, and one for another group still when the user has moved there', () => {
  const notice = { id: 7, show_post_signup: true, target_group: PUPILS };
  const runs = [{ isPupil: false }, { isPupil: true }, { isPupil: true }];
  expect(runs.map((run) => isShown(notice, run))).toEqual([false, true, false]);
});

it('shows a notice that asks for it at every start', () => {
  const notice = { id: 7, show_post_signup: true, show_always: true, target_group: ALL };
  expect([isShown(notice), isShown(notice), stored.size]).toEqual([true, true, 0]);
});
