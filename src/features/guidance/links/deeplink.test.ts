/*
 * Checks which type a path gets and how parameters are read, with slashes, inherited names and
 * escapes as edge cases.
 */
import { DeeplinkType, parseDeeplink } from './deeplink';

const WEB = 'https://app.quillora.example';

it.each<[string, DeeplinkType | undefined]>([
  ['/studysets/123/', DeeplinkType.STUDYSET],
  ['/studysets/123/flashcards', DeeplinkType.STUDYSET],
  ['/studysets/abc', undefined],
  ['/community/click', DeeplinkType.SENDGRID],
  ['/quiz/', DeeplinkType.FLASHCARD_QUIZ],
  ['/quiz//', undefined],
  ['/toString', undefined],
])('reads what %s is for', (path, type) => expect(parseDeeplink(WEB + path)?.deeplinkRoute).toBe(type));

// A parameter given twice keeps its first place but takes its last value, so 'a+b' gives way to
// 'c', still ahead of uid.
it('reads parameters, however often a mail program has escaped them', () => {
  const { params } = parseDeeplink(`${WEB}/magic-link?token=a%2Bb&amp;amp;uid=&amp;token=c`)!;
  expect([...params]).toEqual([
    ['token', 'c'],
    ['uid', ''],
  ]);
});

it('makes nothing of what is no address', () => expect(parseDeeplink('quiz?id=1')).toBeUndefined());
