/*
 * Checks how subjects get from the server or the device into the store, and how the store then
 * sorts, filters and finds them. The store slices are the real ones, while the connection, the
 * device database and the HTTP backend are test doubles. Each test starts with a user set and
 * nothing fetched; most then call fetchSubjects and read the result back with ids.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { FakePhone } from '@/core/platform/phone.testing';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC, OTHER_MAINTOPIC } from '@/models/pseudo-maintopics';
import { User } from '@/models/user';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { maintopicsFeature } from '@/data/store/maintopics/maintopics.slice';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { provideDeviceDatabase } from '@/data/device/device-database.testing';
import { MaintopicsProxyService } from './maintopics-proxy.service';

const user = User.fromJson({
  id: 1,
  user: {},
  settings: {},
  testgroups: [],
  country: 227,
  exams: [1, 2],
  class_level: 9,
});
/**
 * Follows from the user above: country 227 in the path, class level 9 and the exams 1 and 2 in the
 * query. Whoever changes the user has to change this too, as expectOne compares the full address.
 */
const REQUEST = '/api/countries/227/subjects/?classLevel=9&exams=1,2';

const subject = (id: number, en: string, exam?: number) => ({ id, name_localized: { en }, exam });
/**
 * Sorted neither by id nor by name, so a sorted result cannot come about by chance. Only 9 and 8
 * belong to an exam.
 */
const subjects = [
  subject(7, 'Physics'),
  subject(3, 'Art'),
  subject(9, 'Statistics', 2),
  subject(8, 'Calculus', 1),
  subject(14, 'Miscellaneous'),
];

describe('MaintopicsProxyService', () => {
  let phone: FakePhone;
  let proxy: MaintopicsProxyService;
  let store: MaintopicsStoreFacade;
  let http: HttpTestingController;

  beforeEach(() => {
    phone = new FakePhone();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({
          [userFeature.name]: userFeature.reducer,
          [maintopicsFeature.name]: maintopicsFeature.reducer,
        }),
        provideDeviceDatabase(),
        phone.providers,
      ],
    });
    proxy = TestBed.inject(MaintopicsProxyService);
    store = TestBed.inject(MaintopicsStoreFacade);
    http = TestBed.inject(HttpTestingController);
    // Has to happen before the first fetch, which takes its parameters from the current user.
    TestBed.inject(UserStoreFacade).setUser(user);
  });

  const ids = async (options?: Parameters<typeof store.maintopics>[0]) =>
    (await firstValueFrom(store.maintopics(options))).map(({ id }) => id);

  // The order counts: lastValueFrom subscribes and thereby sends the request, so that expectOne
  // can find and answer it. Awaiting the promise any earlier would wait forever.
  async function fetchSubjects(): Promise<void> {
    const fetched = lastValueFrom(proxy.fetchMaintopicsIfNecessary());
    http.expectOne(REQUEST).flush({ results: subjects });
    await fetched;
  }

  it('asks once for the subjects of a user, and again when what they depend on changes', async () => {
    await fetchSubjects();
    // Ends without a request, because a list for the same parameters is loaded. Class level 10
    // makes for different parameters, so the call after it asks again.
    await lastValueFrom(proxy.fetchMaintopicsIfNecessary());
    http.expectNone(({ url }) => url.includes('subjects'));
    TestBed.inject(UserStoreFacade).updateUser({ classLevel: 10 });
    proxy.fetchMaintopicsIfNecessary().subscribe();
    http.expectOne('/api/countries/227/subjects/?classLevel=10&exams=1,2');
  });

  it('has the subjects of the device without a connection', async () => {
    await fetchSubjects();
    // Logging out empties the store but not the device, so the list found after the connection is
    // gone can only come from there. Unsorted, it is read in the order of the ids: 3, 7, 8, 9, 14.
    TestBed.inject(UserStoreFacade).logout();
    TestBed.inject(UserStoreFacade).setUser(user);
    expect(await ids()).toEqual([]);
    phone.isConnected = false;
    await lastValueFrom(proxy.fetchMaintopicsIfNecessary());
    expect(await ids()).toEqual([3, 7, 8, 9, 14]);
  });

  it('asks again after a start without a connection on a device that holds none', async () => {
    phone.isConnected = false;
    // The device has an empty list, which must not count as loaded: otherwise fetchSubjects would
    // find no request to answer.
    await lastValueFrom(proxy.fetchMaintopicsIfNecessary());
    phone.isConnected = true;
    await fetchSubjects();
    expect(await ids()).toHaveLength(subjects.length);
  });

  it('takes an empty list for a user without a country', async () => {
    TestBed.inject(UserStoreFacade).updateUser({ countryId: undefined });
    await lastValueFrom(proxy.fetchMaintopicsIfNecessary());
    http.expectNone(({ url }) => url.includes('subjects'));
    expect(await ids()).toEqual([]);
  });

  it('sorts by name with the subjects of exams first, and puts other entries where they are wanted', async () => {
    await fetchSubjects();
    // The two pseudo entries lead, then come the exam subjects Calculus (8) and Statistics (9),
    // then Art (3), Miscellaneous (14) and Physics (7).
    expect(await ids({ sorted: true, mode: 'ALL_AND_MINE_SELECTABLE' })).toEqual([-2, -3, 8, 9, 3, 14, 7]);
    const options = { mode: 'MAINTOPIC_OTHER_SELECTABLE', sorted: { customMaintopicsPosition: 'end' } } as const;
    // The filter leaves 8 and 9; 14 has no exam but stays, at the end as the options ask.
    expect(await ids({ ...options, filter: ({ examId }) => !!examId })).toEqual([8, 9, 14]);
  });

  it('finds a subject as soon as there is a list, and other entries at once', async () => {
    const found: (Maintopic | undefined)[] = [];
    // The subscriptions stay open. Only -2 and -3 answer at once, so they come first in found
    // although they were asked for last; 7, 99 and 14 follow in their order once the list is
    // there, with undefined for the unknown 99.
    for (const id of [7, 99, 14, -2, -3]) store.maintopicById(id).subscribe((maintopic) => found.push(maintopic));
    expect(found).toEqual([ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC]);
    await fetchSubjects();
    expect(found.slice(2)).toEqual([expect.objectContaining({ id: 7 }), undefined, OTHER_MAINTOPIC]);
  });
});
