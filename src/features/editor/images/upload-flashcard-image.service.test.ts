/*
 * Checks how an image gets from the user to the server and what the caller hears about it.
 * Requests, permissions and the selection sheet are replaced, while the service under test and the
 * loading state are real. Each fake request is a subject, so a test decides when progress, a
 * result or a failure arrives. follow() records what comes out, in order.
 */
import { TestBed } from '@angular/core/testing';
import { CameraSource } from '@capacitor/camera';
import { Observable, Subject } from 'rxjs';
import { OfflineModeError } from '@/core/errors/offline-mode.error';
import { UploadEvent } from '@/core/http/base.service';
import { FakePhone } from '@/core/platform/phone.testing';
import { FlashcardsProxyService } from '@/data/api/flashcards/flashcards-proxy.service';
import { CameraService } from '@/features/account/public/camera.service';
import { FlashcardImage } from '@/models/flashcard-image';
import { Studyset } from '@/models/studyset';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { UploadFlashcardImageService } from './upload-flashcard-image.service';

const studyset = { id: 7 } as Studyset;
const image = { id: 1, localId: 2, source: 'address' } satisfies FlashcardImage;

let phone: FakePhone;
/**
 * One entry for each request, in the order of the calls, so uploads[1] is the second upload of a
 * test.
 */
let uploads: { readonly localId: number; readonly events$: Subject<UploadEvent<FlashcardImage>> }[];
let isCameraAllowed: boolean;
const showBottomSheetSelection = vi.fn();

beforeEach(() => {
  phone = new FakePhone();
  uploads = [];
  // Read only when permission is requested, so a test can still change it after the providers are
  // set up.
  isCameraAllowed = true;
  // The mock is shared by all tests. Without the reset, calls from earlier ones would spoil the
  // check that the sheet was not opened.
  showBottomSheetSelection.mockReset().mockResolvedValue({ value: CameraSource.Photos });
  const uploadFlashcardImage = (_studyset: Studyset, _file: Blob, localId: number) => {
    const events$ = new Subject<UploadEvent<FlashcardImage>>();
    uploads.push({ localId, events$ });
    return events$;
  };
  TestBed.configureTestingModule({
    providers: [
      phone.providers,
      { provide: FlashcardsProxyService, useValue: { uploadFlashcardImage } },
      { provide: CameraService, useValue: { requestPermissions: async () => isCameraAllowed } },
      { provide: SelectModalService, useValue: { showBottomSheetSelection } },
    ],
  });
});

/** What somebody hears who waits for an image. */
function follow(result$: Observable<unknown>): unknown[] {
  // Values, an error and the end share one list. A stream that fails leaves its error last,
  // because no completion follows an error.
  const heard: unknown[] = [];
  result$.subscribe({
    next: (value) => heard.push(value),
    error: (error) => heard.push(error),
    complete: () => heard.push('end'),
  });
  return heard;
}

test('the app is covered while an image is on its way, also when that fails', () => {
  const shown: unknown[] = [];
  TestBed.inject(LoadingService).loadingInfo$.subscribe(({ showLoading, loadingText }) =>
    shown.push(showLoading && loadingText),
  );
  const service = TestBed.inject(UploadFlashcardImageService);
  const blob = new Blob();
  const heard = follow(service.uploadSketchImage(studyset, blob, '<xfdf/>'));
  // Progress without a result only changes the text on the cover; the caller gets a value from the
  // next event, which has one.
  uploads[0]!.events$.next({ progress: 40 });
  uploads[0]!.events$.next({ progress: 100, result: image });
  uploads[0]!.events$.complete();
  expect(heard).toEqual([{ flashcardImage: image, blob, xfdfString: '<xfdf/>' }, 'end']);

  follow(service.uploadSketchImage(studyset, blob, '<xfdf/>'));
  uploads[1]!.events$.error(new Error('refused'));
  // The first upload shows three texts and then uncovers the app; the second starts again at 0%
  // and uncovers it on failure. False stays false below, as it gets no prefix.
  const texts = ['0%', '40%', '100%', false, '0%', false];
  expect(shown).toEqual(texts.map((text) => text && `IMAGE_UPLOAD.UPLOADING ${text}`));
});

test('an upload that hangs can be ended', () => {
  let cancel: (() => void) | undefined;
  const isLoading: boolean[] = [];
  TestBed.inject(LoadingService).loadingInfo$.subscribe((info) => {
    cancel = info.cancel;
    isLoading.push(info.showLoading);
  });
  const heard = follow(TestBed.inject(UploadFlashcardImageService).uploadSketchImage(studyset, new Blob(), ''));
  // Ends the stream by completing it, not with an error, so the caller has no failure to report.
  cancel!();
  expect(heard).toEqual(['end']);
  // The request itself has lost its listener; the result is not merely withheld from the caller.
  expect(uploads[0]!.events$.observed).toBe(false);
  expect(isLoading).toEqual([true, false]);
});

test('images that are uploaded in the same moment have different ids', () => {
  // The clock stands still, so the ids can differ only by counting on from the last one: at time
  // 1000 they would be 1000, 1001 and 1002.
  vi.useFakeTimers();
  const service = TestBed.inject(UploadFlashcardImageService);
  for (let i = 0; i < 3; i++) follow(service.uploadSketchImage(studyset, new Blob(), ''));
  expect(new Set(uploads.map(({ localId }) => localId)).size).toBe(3);
});

describe('without a picture', () => {
  const askForPicture = () => follow(TestBed.inject(UploadFlashcardImageService).initFlashcardImageUpload(studyset));

  it('says at once that there is no connection', () => {
    phone.isConnected = false;
    // Compared without waiting, since the error must arrive during the subscription itself.
    expect(askForPicture()).toEqual([expect.any(OfflineModeError)]);
    expect(showBottomSheetSelection).not.toHaveBeenCalled();
  });

  it('ends silently when nothing was chosen', async () => {
    showBottomSheetSelection.mockResolvedValue(undefined);
    const heard = askForPicture();
    await vi.waitFor(() => expect(heard).toEqual(['end']));
  });

  it('ends silently when the picker was closed', async () => {
    const heard = askForPicture();
    // On the web the camera plugin adds a file input to the page. It appears some time later, so
    // the failing expectation makes waitFor try again until it is there.
    const picker = await vi.waitFor(() => document.querySelector('#_capacitor-camera-input') ?? expect.fail());
    picker.dispatchEvent(new Event('cancel'));
    await vi.waitFor(() => expect(heard).toEqual(['end']));
  });

  it('names the reason when the camera is forbidden', async () => {
    isCameraAllowed = false;
    const heard = askForPicture();
    await vi.waitFor(() =>
      expect(heard).toEqual([expect.objectContaining({ translationKey: 'ERROR.ERROR_CAMERA_PERMISSION_DENIED' })]),
    );
  });
});
