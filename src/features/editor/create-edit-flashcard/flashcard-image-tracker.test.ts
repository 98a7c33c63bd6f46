/*
 * Runs the tracker through one edit at a time: each row of the table changes the shown images of a
 * card that starts with stored images 1 and 9, then names the ids expected as kept, uploaded and
 * deleted.
 */
import { LocalFlashcardImage } from '@/models/flashcard-image';
import { FlashcardImageTracker } from './flashcard-image-tracker';

const shown = (id: number): LocalFlashcardImage => ({
  flashcardImageId: id,
  localID: id + 10,
  source: `${id}.png`,
  xfdfString: '',
});
const stored = (id: number) => ({ id, localId: id + 10, source: `${id}.png` });

// In the fourth row 3 takes the place of 1: 9 stays, 3 joins behind it, 1 is deleted. No upload is
// expected, as 3 was only shown.
it.each<[string, (images: FlashcardImageTracker) => LocalFlashcardImage[], [number[], number[], number[]]]>([
  ['nothing changes', () => [shown(1)], [[1, 9], [], []]],
  ['a picture is added', (images) => (add(images, 2), [shown(1), shown(2)]), [[1, 9, 2], [2], []]],
  ['it is removed again', (images) => (add(images, 2), [shown(1)]), [[1, 9], [], [2]]],
  ['a sketch is drawn anew', (images) => (images.onShown([shown(3)]), [shown(3)]), [[9, 3], [], [1]]],
  ['a hint goes with its picture', () => [], [[9], [], [1]]],
])('a card has the right images when %s', (_, change, [kept, uploaded, deleted]) => {
  // No text of the card shows number 9
  const images = new FlashcardImageTracker([stored(1), stored(9)]);
  images.onShown([shown(1)]);
  const changes = images.getChanges(change(images));
  expect(changes.flashcardImages.map(({ id }) => id)).toEqual(kept);
  expect(changes.uploadedFlashcardImageInfos.map(({ flashcardImage }) => flashcardImage.id)).toEqual(uploaded);
  expect(changes.deletedFlashcardImageIds).toEqual(deleted);
});

/**
 * An upload also counts as shown, which is why 2 ends among the deleted ids once it is gone again.
 */
function add(images: FlashcardImageTracker, id: number): void {
  images.onUploaded({ newImage: shown(id), blob: new Blob(), isSketch: false });
}
