import { htmlToText } from '@/core/util/html';
import { CreateEditFlashcardMode } from '@/models/create-edit-mode';
import { Flashcard, FlashcardEntry } from '@/models/flashcard';
import { FlashcardImage, LocalFlashcardImage } from '@/models/flashcard-image';

interface Extraction {
  readonly localFlashcardImages: readonly LocalFlashcardImage[];
  readonly remainingHtml: string;
}

/** With the element that the editor wraps around it. */
const IMAGE = /(?:<div[^>\n]*>)?<img\b[^>\n]*?\slocalid="?(\d+)"?[^>\n]*?\ssrc="[^"\n]*"[^>\n]*>(?:<\/div>)?/gi;
const NAMED_IMAGE = /<img\b[^>]*?\slocalid="?(\d+)"?[^>]*>/gi;

/** Takes out the images behind a text, also one that the card does not have. Those within the text keep their place. */
export function extractFromHtml(html: string, flashcard: Flashcard): Extraction {
  const localFlashcardImages: LocalFlashcardImage[] = [];
  const end = findEndOfText(html);
  const rest = html.slice(end).replace(IMAGE, (_, localId: string) => {
    const image = findImage(flashcard, Number(localId));
    if (image) localFlashcardImages.push(image);
    return '';
  });
  return { localFlashcardImages, remainingHtml: html.slice(0, end) + rest };
}

/** Puts the images back, behind the text. A new card's images get their source from the server. */
export function addImageHtmlForFlashcardInputData(
  html: string,
  mode: CreateEditFlashcardMode,
  images: readonly LocalFlashcardImage[] = [],
): string {
  const elements = images.map(({ flashcardImageId, localID, source, xfdfString }) => {
    const sketch = xfdfString ? `class="sketch-image" id="${flashcardImageId}"` : '';
    return `<img localid="${localID}" ${sketch}${mode === CreateEditFlashcardMode.EDIT ? ` src="${source}"` : ''}/>`;
  });
  return html + elements.join('');
}

/** A copy whose texts show the files of the device, where it has them. */
export function replaceSourcesWithLocalFileSources(flashcard: Flashcard): Flashcard {
  const sources = new Map(flashcard.flashcardImageFileInfos?.map(({ localID, source }) => [localID, source]));
  const replace = (html: string) =>
    html.replace(NAMED_IMAGE, (element, localId: string) => {
      const source = sources.get(Number(localId));
      return source
        ? element.replace(/\ssrc="[^"]*"/i, '').replace(/\slocalid="?\d+"?/i, (name) => `${name} src="${source}"`)
        : element;
    });
  const replaceInEntry = (entry: FlashcardEntry) => ({ ...entry, text: replace(entry.text) });
  return {
    ...flashcard,
    questionFlashcardEntry: replaceInEntry(flashcard.questionFlashcardEntry),
    answerFlashcardEntries: flashcard.answerFlashcardEntries.map(replaceInEntry),
    hints: flashcard.hints.map(replace),
    solution: replace(flashcard.solution ?? ''),
  };
}

/** A picture that comes from elsewhere counts as text. */
function findEndOfText(html: string): number {
  let end = 0;
  for (const { 0: part, index } of html.matchAll(/<[^>]*>|[^<]+/g)) {
    const isText = part.startsWith('<') ? /^<img\b(?!.*\slocalid=)/is.test(part) : htmlToText(part).trim();
    if (isText) end = index + part.length;
  }
  return end;
}

function findImage(flashcard: Flashcard, localId: number): LocalFlashcardImage | undefined {
  const stored = flashcard.flashcardImageFileInfos?.find(({ localID }) => localID === localId);
  if (stored) return pick(stored.flashcardImageId, localId, stored);
  const image = flashcard.flashcardImages.find((other) => other.localId === localId);
  return image && pick(image.id, localId, image);
}

function pick(
  flashcardImageId: number,
  localID: number,
  { source, xfdfString }: Pick<FlashcardImage, 'source' | 'xfdfString'>,
): LocalFlashcardImage {
  return { flashcardImageId, localID, source, xfdfString: xfdfString ?? '' };
}
