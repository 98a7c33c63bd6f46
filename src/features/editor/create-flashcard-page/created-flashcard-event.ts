/*
 * Boils the payload of a new card down to counts, lengths and flags, so that no text, tag id or
 * picture goes along.
 */
import { EventProperties } from '@/core/analytics/analytics-event';
import { countImgTags, htmlToText } from '@/core/util/html';
import { CreateOrUpdateFlashcardPayload } from '../public/editor.types';

/** What analytics get to know of a new flashcard: nothing of its content but how long it is. */
export function getCreatedFlashcardEventProperties(
  { questionHtml, answerFlashcardEntries, sharedState, tagIds, flashcardImages }: CreateOrUpdateFlashcardPayload,
  source: string | undefined,
): EventProperties {
  const answers = answerFlashcardEntries.map(({ text }) => text);
  // Two answers, one of them right, give isMc true, answerCount 2 and correctAnswerCount 1.
  // Lengths are measured without the markup.
  return {
    shared: sharedState,
    numberOfTags: tagIds.length,
    isMc: answers.length > 1,
    answerCount: answers.length,
    correctAnswerCount: answerFlashcardEntries.filter(({ isCorrect }) => isCorrect).length,
    questionImageCount: countImgTags(questionHtml),
    answerImageCount: average(answers.map(countImgTags)),
    questionContentLength: htmlToText(questionHtml).length,
    answerContentLength: average(answers.map((answer) => htmlToText(answer).length)),
    sketchImages: flashcardImages.filter(({ xfdfString }) => xfdfString).length,
    source,
  };
}

/**
 * Can be a fraction: one picture in two answers gives 0.5. The list needs at least one number, as
 * 0 / 0 is NaN.
 */
function average(numbers: readonly number[]): number {
  return numbers.reduce((sum, number) => sum + number, 0) / numbers.length;
}
