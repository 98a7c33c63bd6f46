/*
 * Tests the topic suggestions from both ends: what the request says about the user, and what is
 * made of the answer. The network and the stores are replaced by fixed values, while the prompt
 * service is the real one.
 */
import { TestBed } from '@angular/core/testing';
import { Observable, defer, of, throwError } from 'rxjs';
import { provideTexts } from '@/core/i18n/texts.testing';
import { CountryService } from '@/data/api/countries/country.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Degree } from '@/models/degree';
import { User } from '@/models/user';
import { UserGroup } from '@/models/user-group';
import { ChatRequest } from '../chat-messages';
import { GenericChatGptService } from '../public/generic-chat-gpt.service';
import { AutomagicCreationService } from './automagic-creation.service';

/**
 * Matches the countryId of the pupil below; its English name is what ends up in the prompt.
 */
const germany = { id: 1, nameLocalized: { en: 'Germany' } };
const biology = { id: 3, nameLocalized: { en: 'Biology' } };
const pupil: Partial<User> = {
  userGroup: UserGroup.PUPIL,
  classLevel: 10,
  schoolTypeName: 'Gymnasium',
  stateName: 'Bayern',
  countryId: 1,
};

let requests: ChatRequest[];
/**
 * Starts afresh for each call: empties the recorded requests, sets up the providers for this user
 * and asks for topics. The answers are used up in order, one for each attempt.
 */
function ask(user: Partial<User>, answers: readonly Observable<unknown>[]): Promise<string[]> {
  requests = [];
  // A retry subscribes again without calling the function again, so defer is what makes each
  // attempt count. Since push returns the new length, the first attempt takes answer 0, the second
  // answer 1.
  const getChatCompletions = (request: ChatRequest) => defer(() => answers[requests.push(request) - 1]!);
  TestBed.configureTestingModule({
    providers: [
      provideTexts(),
      { provide: CountryService, useValue: { getAllCountries: () => of([germany]) } },
      { provide: GenericChatGptService, useValue: { getChatCompletions } },
      { provide: MaintopicsStoreFacade, useValue: { maintopicById: (id?: number) => of(id ? biology : undefined) } },
      { provide: UserStoreFacade, useValue: { user$: of(user) } },
    ],
  });
  return TestBed.inject(AutomagicCreationService).getTopicsForStudyset('Cells');
}

// Two failures use up both retries, so the third answer is the last that can succeed. Brackets,
// quotes, the line break and the digit 2 disappear, while the accented letter stays.
test('names are taken out of whatever the AI has put around them, at the third attempt if need be', async () => {
  const failure = throwError(() => new Error('busy'));
  const answer = of([{ role: 'assistant', content: '["Zellbiologie", "Évolution", "World War 2"]\n' }]);
  expect(await ask(pupil, [failure, failure, answer])).toEqual(['Zellbiologie', 'Évolution', 'World War']);
});

// Values are matched in part, so a row may leave out what it does not care about, such as the
// country of a student.
test.each<[string, Partial<User>, object]>([
  ['a pupil', pupil, { degree: '10. grade', school: 'Gymnasium school', study_field: '', country: 'Bayern (Germany)' }],
  [
    'a student with a course',
    { degree: Degree.MASTER, universityName: 'ETH', courseOfStudiesName: 'Physics', studyFieldName: 'Science' },
    { degree: 'Master degree', school: 'ETH university', study_field: 'in Physics (Science)' },
  ],
  ['a student with subjects only', { maintopicIds: [3] }, { degree: '', study_field: 'in Biology' }],
  ['a student who has told nothing', {}, { degree: '', study_field: '' }],
])('the AI hears what %s learns', async (_, user, values) => {
  // An empty list of messages is a valid answer that yields no topics, which is enough here, as
  // only the request is examined.
  await ask(user, [of([])]);
  expect(requests[0]?.messages[0]).toMatchObject({ template: 'topics_suggestions', values });
});
