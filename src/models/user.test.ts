/*
 * Checks how a user is read from the backend's JSON and written back, including gaps that are
 * filled and gaps that are refused. The tests start from one valid `json` and replace single
 * fields of it.
 */
import { Json } from '@/core/util/key-mapping';
import { User } from './user';

/**
 * The quiz quantity of 0 has to survive the round trip: the fallback of 30 is for a missing value
 * only.
 */
const json = {
  id: 1,
  user: { first_name: 'Mia', email: 'mia@example.org' },
  language: 'de',
  testgroups: [{ name: 'a', value: 1 }],
  settings: { quiz_quantity: 0, flashcard_filter: [true, true, true, false, true] },
  recordings: [{ name: 'Search', platform: 2 }],
  content_language_preferences: ['de'],
  university: 'Universität Wien',
  subjects: [5, 14],
};

it('gives back what it read: the device keeps the user in this form', () => {
  // The detour through text does what storing as JSON does, so a value without a JSON form would
  // show up here.
  expect(JSON.parse(JSON.stringify(User.toJson(User.fromJson(json))))).toEqual(json);
});

// Each row gives the fields to replace and the part of the user expected from them. Of two test
// groups with the same name, the later one wins.
it.each<[string, Json, Partial<User>]>([
  ['a number as the platforms', { used_platforms: 3 }, { usedPlatforms: ['ios'] }],
  ['names of platforms', { used_platforms: ['android'] }, { usedPlatforms: ['android'] }],
  [
    'no recordings and languages',
    { recordings: null, content_language_preferences: null },
    { recordings: [], contentLanguagePreferences: [] },
  ],
  ['no quiz length', { settings: {} }, { settings: expect.objectContaining({ quizQuantity: 30 }) }],
  [
    'a test group twice',
    {
      testgroups: [
        { name: 'a', value: 1 },
        { name: 'a', value: 2 },
      ],
    },
    { testGroups: { a: 2 } },
  ],
])('reads %s', (_, fields, expected) => {
  expect(User.fromJson({ ...json, ...fields })).toMatchObject(expected);
});

it.each(['user', 'settings', 'testgroups'])('refuses a user without "%s"', (key) => {
  // Spread last, the undefined hides the valid value of `json`.
  expect(() => User.fromJson({ ...json, [key]: undefined })).toThrow();
});

it('does not write test groups without a value', () => {
  const user = { ...User.fromJson(json), testGroups: { a: 1, b: null } };
  expect(User.toJson(user)['testgroups']).toEqual([{ name: 'a', value: 1 }]);
});
