/*
 * Runs the image repository against a test database and stubbed requests, and checks the HTML
 * functions for the editor on their own. Each repository test starts with studyset 4 and its card
 * 1, which has three images, none of them downloaded. Requests and progress events are recorded,
 * so that the tests can tell what was fetched, skipped or tried again.
 */
import { TestBed } from '@angular/core/testing';
import { MessageService } from '@/core/bus/message.service';
import { CreateEditFlashcardMode } from '@/models/create-edit-mode';
import { FlashcardFactory } from '@/models/flashcard.factory';
import { StudysetFactory } from '@/models/studyset.factory';
import { DatabaseService } from './database/database.service';
import { keepOnDevice, provideDeviceDatabase } from './device-database.testing';
import { addImageHtmlForFlashcardInputData, extractFromHtml } from './flashcard-image-extraction';
import { FlashcardImageRepository } from './flashcard-image.repository';
import { FlashcardsRepository } from './flashcards.repository';

/**
 * Ids and local ids never overlap among these images (1 to 3 against 11 to 13), so a lookup by the
 * wrong one finds nothing.
 */
const image = (id: number, flashcardId = 1) => ({
  id,
  localId: id + 10,
  flashcardId,
  source: `/server/${id}.png?a=1&b=$&`,
});
const question = (text: string) => ({ questionFlashcardEntry: { text, isCorrect: true } });
const images = [image(1), image(2), image(3)];
const card = FlashcardFactory.create({ id: 1, flashcardImages: images });

describe('images of cards that are kept', () => {
  const repository = () => TestBed.inject(FlashcardImageRepository);
  const requests: string[] = [];
  let progress: unknown[];

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [provideDeviceDatabase()],
    });
    await keepOnDevice(StudysetFactory.create({ id: 4 }));
    // The card has to be stored: images whose card is absent are counted but not downloaded.
    await TestBed.inject(DatabaseService).sqlBatch(TestBed.inject(FlashcardsRepository).insertItems(4, [card]));
    vi.spyOn(console, 'error').mockReturnValue();
    // Emptied in place, because this one array serves all tests of the block.
    requests.length = 0;
    progress = [];
    TestBed.inject(MessageService)
      .onSyncEvent()
      .subscribe(({ data }) => progress.push(Object.values(data)));
  });
  afterEach(() => vi.unstubAllGlobals());

  function answer(toResponse: (source: string) => Response): void {
    vi.stubGlobal('fetch', async (source: string) => {
      requests.push(source);
      // A throw in here rejects the promise, just as `fetch` does when it gets no answer.
      return toResponse(source);
    });
  }

  // The last value is the expected result: only a `TypeError` makes the synchronisation
  // incomplete, a 404 does not.
  it.each<[string, () => Response, boolean]>([
    [
      'got no answer',
      () => {
        throw new TypeError('Failed to fetch');
      },
      false,
    ],
    ['does not exist any more', () => new Response(null, { status: 404 }), true],
  ])('downloads each once, and has to ask for the list again only when one %s', async (_, fail, isComplete) => {
    answer((source) => (source.includes('/2.png') ? fail() : new Response('image')));
    expect(await repository().synchronizeToDB([...images, image(9, 99)], 4)).toBe(isComplete);
    // Image 2 fails before its progress is sent, so the count goes from 1 to 3.
    expect(progress).toEqual([
      [4, 0, 4],
      [4, 1, 4],
      [4, 3, 4],
      // One of a card that is not here
      [4, 4, 4],
    ]);
    answer(() => new Response('image'));
    // Images 1 and 3 have rows by now, so only image 2 is requested again.
    expect(await repository().synchronizeToDB(images, 4)).toBe(true);
    expect(requests.filter((source) => source.includes('/1.png'))).toHaveLength(1);
  });

  it('shows the files in the texts of cards, and takes them away with their rows', async () => {
    answer(() => new Response('image'));
    await repository().synchronizeToDB([image(1)], 4);
    // Three cases: a source to replace, a source to add, and image 2, which has no file and must
    // keep its own source.
    const text = '<img localid="11" src="/server/1.png"> <img localid="11"> <img src="x" localid="12">';
    const [shown] = await repository().setFlashcardImageFileInfosForFlashcards([{ ...card, ...question(text) }]);
    // The bare id is the file name, since the source has no `.svg`; the second slash comes from
    // the relative path.
    const file = 'src="device://flashcard_images/1"';
    expect(shown?.questionFlashcardEntry.text).toBe(
      `<img localid="11" ${file}> <img localid="11" ${file}> <img src="x" localid="12">`,
    );
    await repository().deleteFlashcardImageWithId(1);
    // Without a row the card comes back unchanged, with its server sources.
    expect(await repository().setFlashcardImageFileInfosForSingleFlashcard(card)).toEqual(card);
  });
});

it('takes the images behind a text out for the editor, and puts them back there', () => {
  const sketch = { ...image(2), xfdfString: '<xfdf/>' };
  const within = 'a<div><img localid="11" src="x"></div>b';
  // The text ends at `b`. Behind it, 12 is taken out and returned, 99 is taken out although the
  // card has no such image, and the last element stays because it lacks a `src`.
  const html = `${within}<div><img localid="12" src="y"></div>&nbsp;<img localid="99" src="z"><img localid="11">`;
  const { localFlashcardImages, remainingHtml } = extractFromHtml(html, {
    ...card,
    flashcardImages: [image(1), sketch],
  });
  expect(remainingHtml).toBe(`${within}&nbsp;<img localid="11">`);
  expect(localFlashcardImages).toEqual([
    { flashcardImageId: 2, localID: 12, source: sketch.source, xfdfString: '<xfdf/>' },
  ]);
  const { CREATE, EDIT } = CreateEditFlashcardMode;
  const plain = [{ flashcardImageId: 1, localID: 3, source: 's', xfdfString: '' }];
  // A new card's image is written without `src`, and an empty `xfdfString` adds no sketch
  // attributes.
  expect(addImageHtmlForFlashcardInputData('a', CREATE, plain)).toBe('a<img localid="3" />');
  expect(addImageHtmlForFlashcardInputData('a', EDIT, localFlashcardImages)).toBe(
    `a<img localid="12" class="sketch-image" id="2" src="${sketch.source}"/>`,
  );
});
