/*
 * Follows the language list through two users with the real stores and a faked HTTP backend. The
 * first user gets the list at once and then changes the default languages. The second meets a
 * failure, after which a new connection brings the list. Both streams are recorded from the start,
 * so repeated or missing emissions show up.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { ConnectionState, appStateFeature } from '@/core/app-state/app-state.slice';
import { User } from '@/models/user';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { userFeature } from '@/data/store/user/user.slice';
import { StudysetLanguagesService } from './studyset-languages.service';

/**
 * Both users write in 'de', so a change of user alone does not change the default codes.
 */
const user = (id: number) => User.fromJson({ id, user: {}, settings: {}, testgroups: [], default_languages: ['de'] });

it('marks the languages of each user, who can search without the list, which is asked for until it comes', () => {
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideStore({ [userFeature.name]: userFeature.reducer, [appStateFeature.name]: appStateFeature.reducer }),
    ],
  });
  const service = TestBed.inject(StudysetLanguagesService);
  const store = TestBed.inject(UserStoreFacade);
  const request = () => TestBed.inject(HttpTestingController).expectOne('/api/studysets/languages/');
  const all: string[][] = [];
  const defaults: string[][] = [];
  service.allStudysetLanguages$.subscribe((languages) =>
    all.push(languages.map(({ nameLocalized }) => nameLocalized['de']!)),
  );
  service.defaultStudysetLanguages$.subscribe((languages) => defaults.push(languages.map(({ value }) => value)));

  // Nothing is asked for yet, as there is no user. The request goes out with setUser.
  service.prefetchAllStudysetLanguages();
  store.setUser(user(1));
  request().flush([
    { value: 'de', name_localized: { de: 'Deutsch' } },
    { value: 'en', name_localized: { de: 'Englisch' } },
  ]);
  // The defaults follow the order of the loaded list, not that of the codes: 'de' comes before
  // 'en'.
  store.updateUser({ defaultLanguageCodes: ['en', 'de'] });
  store.updateUser({ defaultLanguageCodes: ['en'] });
  expect(all.at(-1)).toEqual(['Deutsch', 'Englisch']);
  // The first ['de'] came from the user's codes before the answer. The loaded list led to the same
  // codes and so to no further entry.
  expect(defaults).toEqual([['de'], ['de', 'en'], ['en']]);

  store.setUser(user(2));
  // A failure arrives as an empty list, while the defaults fall back to the user's codes.
  request().flush(null, { status: 500, statusText: 'Server error' });
  expect(all.at(-1)).toEqual([]);
  expect(defaults.at(-1)).toEqual(['de']);
  // Being connected is enough to ask again.
  TestBed.inject(AppStoreFacade).setConnectionInfo({ isConnected: true, connectionState: ConnectionState.WIFI });
  request().flush([{ value: 'de', name_localized: { de: 'Deutsch' } }]);
  expect(all.at(-1)).toEqual(['Deutsch']);
  // The list is there, so nobody listens for retries any more, and verify finds no open request.
  service.fetchIfMissing();
  TestBed.inject(HttpTestingController).verify();
});
