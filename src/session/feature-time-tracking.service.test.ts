/*
 * Checks how addresses become features and how the time spent on them is cut into reports. A fake
 * clock drives the timers and a small replacement for the browser's performance marks, while
 * subjects play the router and the phone. The helpers open and stay move a test along, and
 * reported reads back what reached the analytics mock.
 */
import { TestBed } from '@angular/core/testing';
import { Router, UrlSerializer } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { BehaviorSubject, Subject } from 'rxjs';
import { AnalyticsBaseService } from '@/core/analytics/analytics-base.service';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { FakePhone } from '@/core/platform/phone.testing';
import { RouterStoreFacade } from '@/core/router-state/router-store.facade';
import { StudysetFactory } from '@/models/studyset.factory';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { studysetsFeature } from '@/data/store/studysets/studysets.slice';
import { FeatureTimeTrackingService } from './feature-time-tracking.service';

/** A fake clock takes the browser's own marks away. */
function marksOf(clock: () => number) {
  // Marks and measures share one map: a mark is stored as its time, a measure as its duration. The
  // two must therefore have different names.
  const times = new Map<string, number>();
  // A missing mark yields NaN, so a measure based on it cannot pass for a real duration.
  const timeOf = (name: string) => times.get(name) ?? NaN;
  return {
    mark: (name: string) => times.set(name, clock()),
    measure: (name: string, start: string, end: string) => times.set(name, timeOf(end) - timeOf(start)),
    getEntriesByName: (name: string) => (times.has(name) ? [{ duration: timeOf(name) }] : []),
    clearMarks: (name: string) => times.delete(name),
    clearMeasures: (name: string) => times.delete(name),
  };
}

describe('FeatureTimeTrackingService', () => {
  const trackEvent = vi.fn();
  // Parses with Angular's real serializer, looked up at the call because the test bed is not yet
  // configured when this object is made.
  const router = { url: '/', parseUrl: (url: string) => TestBed.inject(UrlSerializer).parse(url) };
  let phone: FakePhone;
  let url$: Subject<string>;
  let studysetIdFromRoute$: BehaviorSubject<number | undefined>;
  let service: FeatureTimeTrackingService;
  let features: string[];

  beforeEach(() => {
    vi.useFakeTimers();
    // Must follow the fake timers: Date.now is picked up here, and before that line it would be
    // the real clock.
    vi.stubGlobal('performance', marksOf(Date.now));
    trackEvent.mockClear();
    router.url = '/';
    [phone, url$] = [new FakePhone(), new Subject()];
    studysetIdFromRoute$ = new BehaviorSubject<number | undefined>(undefined);
    TestBed.configureTestingModule({
      providers: [
        provideStore({ [studysetsFeature.name]: studysetsFeature.reducer }),
        { provide: EnvironmentBase, useValue: { ...environment, LOGGER: { LEVEL: 'warn' } } },
        { provide: AnalyticsBaseService, useValue: { trackEvent } },
        phone.providers,
        { provide: Router, useValue: router },
        { provide: RouterStoreFacade, useValue: { url$, studysetIdFromRoute$ } },
      ],
    });
    service = TestBed.inject(FeatureTimeTrackingService);
    features = [];
    service.feature$.subscribe((feature) => features.push(feature));
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  function open(url: string, studysetId?: number): void {
    // The address and the studyset id are in place before the change is announced, so whoever
    // reacts to it finds both up to date.
    router.url = url;
    studysetIdFromRoute$.next(studysetId);
    url$.next(url);
  }
  function stay(seconds: number): void {
    vi.advanceTimersByTime(seconds * 1000);
  }
  const reported = () => trackEvent.mock.calls.map(([{ properties }]) => [properties.feature, properties.seconds]);

  // Some rows guard the matching: "library" in a query is not a segment, "exercises" is not
  // "exercise", and "spaced-repetition" wins over the "flashcards" before it.
  it.each([
    ['/tabs/feed', 'feed'],
    ['/tabs/studyplan?date=library', 'calendar'],
    ['/tabs/library', 'subjects'],
    ['/studyset/5', 'subject-detail'],
    ['/studyset/5/flashcards/learn', 'flashcards'],
    ['/studyset/5/flashcards/quiz', 'quiz'],
    ['/studyset/5/flashcards/8/edit', 'flashcard-editor'],
    ['/studyset/5/flashcards/spaced-repetition', 'spaced-repetition'],
    ['/textbooks/3/exercise/4', 'exercises'],
    ['/textbooks/3/exercises', 'textbooks'],
    ['/get-started', 'signup'],
    ['/kit', 'unknown'],
  ])('%s belongs to "%s"', (url, feature) => {
    // This first address adds nothing to the list, so one feature is expected after two openings.
    open('/');
    open(url);
    expect(features).toEqual([feature]);
  });

  it('reports long stays in pieces, the rest at the next change, and an unknown page without its secrets', () => {
    open('/tabs/feed');
    service.init();
    // The 300 seconds give two reports of 120 during the stay, and the remaining 60 come with the
    // change of page.
    stay(300);
    open('/change-password?token=secret');
    stay(60);
    phone.paused.next();
    // Spent while the app is paused, so these 60 seconds appear in no report.
    stay(60);
    expect(reported()).toEqual([
      ['feed', 120],
      ['feed', 120],
      ['feed', 60],
      ['unknown', 60],
    ]);
    // 60 seconds are 0.01666 hours, rounded to 0.017. The token's value is replaced by an ellipsis
    // before the address is sent.
    expect(trackEvent).toHaveBeenLastCalledWith({
      action: 'feature_time',
      properties: { feature: 'unknown', seconds: 60, minutes: 1, hours: 0.017, url: '/change-password?token=…' },
    });
    phone.resumed.next();
    // These 2.4 seconds leave no report at all, while the 2.6 seconds after them are reported as
    // 3.
    stay(2.4);
    open('/tabs/feed');
    stay(2.6);
    phone.paused.next();
    expect(reported().slice(4)).toEqual([['feed', 3]]);
  });

  it('counts the time for the studyset in which it was spent', () => {
    TestBed.inject(StudysetsStoreFacade).setStudysets([StudysetFactory.create({ id: 5, name: 'Optics' })]);
    open('/studyset/5', 5);
    service.init();
    stay(10);
    // By the time this change is announced the studyset id is already undefined, so the first
    // report can name Optics only if its properties were taken earlier.
    open('/tabs/feed');
    stay(10);
    phone.paused.next();
    expect(trackEvent.mock.calls.map(([{ properties }]) => properties.subjectName)).toEqual(['Optics', undefined]);
  });
});
