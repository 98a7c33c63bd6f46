/*
 * Tests the inline input for flashcard text through a host with two fields, as a pasted picture
 * has to reach the right one. Uploads and the sketch dialog are mocks whose answers each test
 * queues up. The host feeds the emitted image lists back in as inputs, so the tests can read the
 * outcome from its signals.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Observable, of, throwError } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { NetworkService } from '@/core/platform/network.service';
import { SketchModalService, SketchResult } from '@/features/documents/public/sketch-modal.service';
import { StudysetFactory } from '@/models/studyset.factory';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { FlashcardImageUploadedEvent, LocalFlashcardImage } from '../public/editor.types';
import { FlashcardImageUploadResult, UploadFlashcardImageService } from '../images/upload-flashcard-image.service';
import { CreateFlashcardInlineInputComponent } from './create-flashcard-inline-input.component';

@Component({
  imports: [CreateFlashcardInlineInputComponent, ReactiveFormsModule],
  template: `
    @for (field of fields; track field) {
      <app-create-flashcard-inline-input
        feature="flashcard-question"
        placeholderTranslationKey="QUESTION"
        [formControl]="field.control"
        [localFlashcardImages]="field.images()"
        [studyset]="studyset"
        (imageDeleted)="deleted.push($event)"
        (imageUploaded)="uploaded.push($event)"
        (updateFlashcardImages)="field.images.set($event)"
      />
    }
  `,
})
class HostComponent {
  readonly studyset = StudysetFactory.create({ id: 1 });
  /**
   * Each field has its own control and its own images, which shows whether a picture landed in the
   * wrong field.
   */
  readonly fields = [1, 2].map(() => ({
    control: new FormControl('', { nonNullable: true }),
    images: signal<readonly LocalFlashcardImage[]>([]),
  }));
  readonly deleted: number[] = [];
  readonly uploaded: FlashcardImageUploadedEvent[] = [];
}

/**
 * For id 7 this gives localId 70 and the source 7.png. Leaving out xfdfString makes it a photo.
 */
const result = (id: number, xfdfString?: string): FlashcardImageUploadResult => ({
  flashcardImage: { id, localId: id * 10, source: `${id}.png` },
  blob: new Blob(),
  xfdfString,
});
/**
 * One list of ids for each field, in order of display: [[], [7]] means that only the second field
 * has a picture. It reads the fixture when called, so it may stand above its declaration.
 */
const imageIds = () =>
  fixture.componentInstance.fields.map(({ images }) => images().map(({ flashcardImageId }) => flashcardImageId));

const uploadImage = vi.fn<() => Observable<FlashcardImageUploadResult>>();
const uploadSketchImage = vi.fn<() => Observable<FlashcardImageUploadResult>>();
const show = vi.fn<() => Observable<SketchResult | undefined>>();
const showAlertMessage = vi.fn();
let fixture: ComponentFixture<HostComponent>;
let elements: HTMLElement[];

beforeEach(async () => {
  // The mocks outlive a single test, so queued answers and recorded calls have to go.
  vi.resetAllMocks();
  URL.createObjectURL = () => 'blob:1';
  URL.revokeObjectURL = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { trackEvent: vi.fn() } },
      { provide: CustomDialogService, useValue: { showAlertMessage } },
      { provide: LoggerService, useValue: { error: vi.fn(), info: vi.fn() } },
      { provide: NetworkService, useValue: { isConnected: () => true } },
      { provide: SketchModalService, useValue: { show } },
      { provide: UploadFlashcardImageService, useValue: { uploadImage, uploadSketchImage } },
      { provide: UtilsService, useValue: { handlePotentialOfflineError: () => false } },
    ],
  });
  fixture = TestBed.createComponent(HostComponent);
  // An element takes the focus only when it is part of the document, and pasting depends on the
  // focus.
  document.body.append(fixture.nativeElement);
  fixture.autoDetectChanges();
  await fixture.whenStable();
  elements = [...fixture.nativeElement.querySelectorAll('app-create-flashcard-inline-input')];
});

async function paste(field: number): Promise<void> {
  const text = elements[field]!.querySelector<HTMLElement>('[contenteditable=true]')!;
  text.focus();
  const clipboardData = { files: [new File([], 'a.png', { type: 'image/png' })], getData: () => '', types: ['Files'] };
  // A plain event with the clipboard laid on it, as clipboardData of a real ClipboardEvent cannot
  // be assigned. It bubbles and can be cancelled like a real one.
  text.dispatchEvent(Object.assign(new Event('paste', { bubbles: true, cancelable: true }), { clipboardData }));
  await fixture.whenStable();
}

test('a pasted picture goes to the field with the focus, also after one that failed', async () => {
  // The first upload fails and the second brings picture 7, so the second paste shows that an
  // error does not end the handling of later ones.
  uploadImage.mockReturnValueOnce(throwError(() => new Error('500'))).mockReturnValueOnce(of(result(7)));
  await paste(1);
  expect(showAlertMessage).toHaveBeenCalledExactlyOnceWith('ERROR.ERROR_UPLOADING_IMAGE');
  await paste(1);
  expect(imageIds()).toEqual([[], [7]]);
  expect(fixture.componentInstance.uploaded).toHaveLength(1);
  expect(fixture.componentInstance.fields[1]!.control.value).toBe('');
});

test('a sketch is changed in its place, and a photo is no sketch', async () => {
  // Three images with the ids 1, 2 and 3, of which only the second has sketch data; the default
  // turns the missing data of the others into an empty text.
  const images = [result(1), result(2, '<old>'), result(3)].map(({ flashcardImage, xfdfString = '' }) => ({
    flashcardImageId: flashcardImage.id,
    localID: flashcardImage.localId,
    source: flashcardImage.source,
    xfdfString,
  }));
  fixture.componentInstance.fields[0]!.images.set(images);
  await fixture.whenStable();
  // The first dialog closes without a result, the second returns a changed sketch.
  show.mockReturnValueOnce(of(undefined)).mockReturnValueOnce(of({ blob: new Blob(), xfdfString: '<new>' }));
  uploadSketchImage.mockReturnValue(of(result(9, '<new>')));
  // Looked up anew for each click, since the list may have been rendered again.
  const thumbnails = () => elements[0]!.querySelectorAll<HTMLElement>('app-flashcard-image-thumbnails img');
  // The photo opens no dialog. The first click on the sketch is called off, the second replaces it
  // by image 9.
  for (const index of [0, 1, 1]) {
    thumbnails()[index]!.click();
    await fixture.whenStable();
  }
  // Two calls for three clicks, both with the old data: calling off has changed nothing.
  expect(show.mock.calls).toEqual([1, 2].map(() => [{ type: 'flashcards', xfdfString: '<old>' }]));
  expect(imageIds()[0]).toEqual([1, 9, 3]);
  // Replacing a sketch is not reported as an upload.
  expect(fixture.componentInstance.uploaded).toEqual([]);
});
