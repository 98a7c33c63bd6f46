/*
 * Checks that `UserUpdateBuilder` gathers changes for the backend and applies them to a copy of
 * the user.
 */
import { User } from './user';
import { UserUpdateBuilder } from './user-update.builder';

const user = User.fromJson({
  id: 1,
  user: { first_name: 'Mia', email: 'mia@example.org' },
  settings: { quiz_quantity: 10 },
  testgroups: [],
});

it('collects several settings, and leaves the others of the copy as they are', () => {
  const builder = new UserUpdateBuilder(user).userSetting('quizQuantity', 20).userSetting('flashcardOrder', 1);
  // The second setting joins the first under `settings` instead of replacing it.
  expect(builder.getBackendBody()).toEqual({ settings: { quiz_quantity: 20, flashcard_order: 1 } });
  expect(builder.firstName('Lea').user).toMatchObject({
    appUser: { firstName: 'Lea', email: 'mia@example.org' },
    settings: { quizQuantity: 20, flashcardOrder: 1 },
  });
  // The user that was passed in must not change, since other code may hold it.
  expect(user.settings.quizQuantity).toBe(10);
});

it('keeps entries that are no subjects away from the backend', () => {
  // Without a user the body is still filled. -2 is dropped for being below 0.
  expect(new UserUpdateBuilder().maintopicIds([-2, 5, 14]).getBackendBody()).toEqual({ subjects: [5, 14] });
});
