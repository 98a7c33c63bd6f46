/*
 * Pins down the exchange of text with the AI in both directions: scores and questions are read
 * from loosely worded replies, cards become plain text, and exam entries become cards with escaped
 * HTML. The functions are called directly with fixed replies, so no AI is involved.
 */
import { FlashcardFactory } from '@/models/flashcard.factory';
import {
  createFlashcardFromExamEntry,
  formatChatQuestion,
  getFilteredFlashcardsSuitableForAi,
  parseScoreFromText,
} from './smart-exam';

// In "8 out of 10" the numbers stand apart, so the smaller wins; in "7/10" one match takes in both
// and keeps the first. 0 and -3 are raised to 1, while 11 is rejected, not lowered to 10.
test.each([
  ['[8]', 8],
  ['7/10', 7],
  ['7.5', 7],
  ['8 out of 10', 8],
  ['10', 10],
  ['0', 1],
  ['-3', 1],
  ['11', undefined],
  ['Well done!', undefined],
])('the AI gives "%s", which counts as %s', (reply, score) => {
  expect(parseScoreFromText(reply)).toBe(score);
});

test.each(['Question: Why?', 'Frage: Why?', 'Pregunta: Why?', 'Question : Why?', 'Why?'])(
  'a question goes without its label: %s',
  (reply) => expect(formatChatQuestion(reply)).toBe('Why?'),
);

test('the AI gets the text of cards, and none that needs a picture or a formula', () => {
  const create = (question: string, ...answers: string[]) =>
    FlashcardFactory.create({
      questionFlashcardEntry: { text: question, isCorrect: true },
      // A wrong one begins with "-"
      answerFlashcardEntries: answers.map((text) => ({ text, isCorrect: !text.startsWith('-') })),
    });
  // The first card stays although an answer holds a picture: that answer is wrong, and wrong ones
  // are dropped before the check.
  const suitable = getFilteredFlashcardsSuitableForAi([
    create('<p>H<sub>2</sub>O &amp; <b>co</b></p>', 'water', '-<img>', 'ice'),
    create('<img src="a.png">', 'a cell'),
    create('Solve it', '$$x = 2$$'),
    create('Area', '<span class="Wirisformula">r</span>'),
  ]);
  expect(suitable.map(({ combinedTextContent }) => combinedTextContent)).toEqual(['Q: H2O & co; A: water, ice']);
});

test('what the AI asks is text, line by line', () => {
  // The blank line keeps its place as a paragraph with a non-breaking space, and a score of 6 is
  // just short of the 7 that counts as correct.
  const { questionFlashcardEntry, answerFlashcardEntries } = createFlashcardFromExamEntry({
    question: 'What is <ul>?\n\nAnd a<b?',
    answer: '<i>',
    score: 6,
  });
  expect(questionFlashcardEntry.text).toBe('<p>What is &lt;ul&gt;?</p><p>&nbsp;</p><p>And a&lt;b?</p>');
  expect(answerFlashcardEntries).toEqual([{ text: '&lt;i&gt;', isCorrect: false }]);
});
