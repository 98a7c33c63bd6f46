/*
 * Connects a rich-text editor to an Angular form and keeps the list of pictures that go with its
 * text. Typed text runs from the inner control through onChange to the form, while pictures bypass
 * the form value and leave through outputs. Pictures from the picker, the clipboard and the sketch
 * modal all end in takeImage, which hands the new list to publish. The toolbar and the focused
 * state follow the editor's own focus, which is asked for afresh whenever a focus or blur callback
 * runs.
 */
import {
  Component,
  OnInit,
  TemplateRef,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlValueAccessor, FormControl, NG_VALUE_ACCESSOR } from '@angular/forms';
import { CameraSource } from '@capacitor/camera';
import { concatMap, defer, filter } from 'rxjs';
import { EventPriority } from '@/core/analytics/analytics-event';
import { LoggerService } from '@/core/errors/logger.service';
import { OfflineErrorType } from '@/core/errors/offline-mode.error';
import { TranslationService } from '@/core/i18n/translation.service';
import { NetworkService } from '@/core/platform/network.service';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SketchModalService } from '@/features/documents/public/sketch-modal.service';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { mapEditorToolbarEvent } from '@/ui/rich-text/map-editor-toolbar-event';
import { FlashcardImageUploadedEvent, LocalFlashcardImage, RichtextEditorType } from '../public/editor.types';
import { FlashcardImageThumbnailsComponent } from '../public/images/flashcard-image-thumbnails/flashcard-image-thumbnails.component';
import { isLocalizedError } from '../public/images/localized-error';
import { FlashcardImageUploadResult, UploadFlashcardImageService } from '../images/upload-flashcard-image.service';
import { RichtextEditorComponent } from '../public/richtext/richtext-editor.component';
import { RichtextEditor, RichtextEditorService, RichtextOptions } from '../public/richtext/richtext-editor.service';
import { RichtextToolbarComponent } from '../public/richtext/richtext-toolbar.component';
import { ToolbarOverlay } from '../public/richtext/toolbar-overlay';

/** A text of a flashcard with the pictures that belong to it. The value is the text alone, as HTML. */
@Component({
  selector: 'app-create-flashcard-inline-input',
  imports: [FlashcardImageThumbnailsComponent, RichtextEditorComponent, RichtextToolbarComponent],
  templateUrl: './create-flashcard-inline-input.component.html',
  styleUrl: './create-flashcard-inline-input.component.css',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: CreateFlashcardInlineInputComponent, multi: true }],
  host: {
    role: 'textbox',
    'aria-multiline': 'true',
    '[attr.aria-placeholder]': 'placeholderTranslation()',
    '[class.disabled]': 'disabled()',
    '[class.focused]': 'isFocused()',
    '[class.has-thumbnails]': 'hasThumbnails()',
  },
})
export class CreateFlashcardInlineInputComponent implements ControlValueAccessor, OnInit {
  readonly studyset = input.required<Studyset>();
  readonly placeholderTranslationKey = input.required<string>();
  readonly localFlashcardImages = input<readonly LocalFlashcardImage[]>([]);
  /** The form's own button; the toolbar has another while this one is out of sight. */
  readonly creationIntersectionElement = input<HTMLElement>();
  readonly isCreationButtonDisabled = input(false);
  readonly isEdit = input(false);
  /** Such as "flashcard-question". */
  readonly feature = input('');

  /**
   * Emitted for pictures that are added. A redrawn sketch is reported through
   * updateFlashcardImages alone.
   */
  readonly imageUploaded = output<FlashcardImageUploadedEvent>();
  /**
   * Carries the flashcardImageId, not the place in the list.
   */
  readonly imageDeleted = output<number>();
  readonly createEditFlashcard = output();
  readonly toolbarToggled = output<boolean>();
  /**
   * Carries the whole list after each addition, replacement or removal, not just the difference.
   */
  readonly updateFlashcardImages = output<readonly LocalFlashcardImage[]>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loggerService = inject(LoggerService);
  private readonly networkService = inject(NetworkService);
  private readonly richtextEditorService = inject(RichtextEditorService);
  private readonly sketchModalService = inject(SketchModalService);
  private readonly translationService = inject(TranslationService);
  private readonly uploadFlashcardImageService = inject(UploadFlashcardImageService);
  private readonly utilsService = inject(UtilsService);

  protected readonly RichtextEditorType = RichtextEditorType;
  protected readonly richtextControl = new FormControl('', { nonNullable: true });
  /**
   * Set in ngOnInit, because the required placeholder key has no value yet while fields are
   * initialised and the constructor runs.
   */
  protected richtextOptions!: RichtextOptions;
  /**
   * Undefined until the rich-text editor reports itself through onInitialized. Until then hasFocus
   * answers false, so pasted pictures are ignored and no toolbar appears.
   */
  protected readonly editor = signal<RichtextEditor | undefined>(undefined);
  protected readonly disabled = signal(false);
  protected readonly isFocused = signal(false);
  /** Ahead of the form while one result follows another. */
  protected readonly images = linkedSignal(() => this.localFlashcardImages());
  protected readonly hasThumbnails = computed(() => this.images().length > 0);
  protected readonly placeholderTranslation = computed(() =>
    this.translationService.get(this.placeholderTranslationKey()),
  );
  private readonly source = computed(() => (this.isEdit() ? 'creation' : 'learning'));
  /**
   * Turns "flashcard-question" into "question" for analytics. A name without the prefix passes
   * unchanged.
   */
  private readonly textfieldName = computed(() => this.feature().replace('flashcard-', ''));

  private readonly toolbarTemplate = viewChild.required<TemplateRef<unknown>>('richtextToolbar');
  private readonly toolbarOverlay = new ToolbarOverlay();

  /**
   * Does nothing until the form registers its callback, so that a change before then has something
   * to call.
   */
  private onChange: (html: string) => void = () => undefined;
  private onTouched: () => void = () => undefined;

  constructor() {
    // Focus is tested when the picture arrives, not when its turn comes, so a queued picture is
    // still uploaded after the editor has lost focus. concatMap keeps the order: of three pasted
    // together, the second starts only when the first is finished.
    this.richtextEditorService.pastedImage$
      .pipe(
        // Every living editor hears of it, also those of pages below
        filter(() => this.hasFocus()),
        concatMap((image) => this.uploadPastedImage(image)),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Values from writeValue do not come through here, since they are set without an event. The
    // control counts as touched from the first edit on, not from the first blur.
    this.richtextControl.valueChanges.pipe(takeUntilDestroyed()).subscribe((html) => {
      this.onChange(html);
      this.onTouched();
    });
  }

  ngOnInit(): void {
    this.richtextOptions = this.richtextEditorService.getRichtextOptions({
      type: RichtextEditorType.FLASHCARD,
      placeholderTranslationKey: this.placeholderTranslationKey(),
      onInitialized: (editor) => this.editor.set(editor),
      // Focus is judged in a later task, once it has settled. If it leaves the editor and comes
      // straight back, onBlur finds it there and the toolbar stays. The timers are not cancelled
      // when the component goes, so both handlers must cope with an editor that is being
      // destroyed.
      onFocus: () => setTimeout(() => this.onFocus()),
      onBlur: () => setTimeout(() => this.onBlur()),
      // The signals are read at each command, so the event carries the inputs as they are then.
      onCommandsBefore: (command, parameter) =>
        this.analyticsService.trackEvent(
          mapEditorToolbarEvent({
            cmd: command,
            param1: parameter,
            category: 'flashcards',
            source: this.source(),
            textfield: this.textfieldName(),
          }),
        ),
    });
  }

  writeValue(html: string | null): void {
    // Not back into the form, where null says that there is no such text
    this.richtextControl.setValue(html ?? '', { emitEvent: false });
  }
  registerOnChange(onChange: (html: string) => void): void {
    this.onChange = onChange;
  }
  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }
  /**
   * The inner control stays enabled; the signal is what carries the state, for instance to the
   * host's class.
   */
  setDisabledState(isDisabled: boolean): void {
    this.disabled.set(isDisabled);
  }

  /**
   * When the user calls the choice off, the stream ends without a value, and nothing changes and
   * no message appears. A missing connection arrives as an error and is told like any other
   * failure.
   */
  protected async insertImage(): Promise<void> {
    try {
      const result = await firstValueOrNull(this.uploadFlashcardImageService.initFlashcardImageUpload(this.studyset()));
      if (result) this.takeImage(result);
    } catch (error) {
      this.tellOfFailedUpload(error);
    }
  }

  /** Lets the user draw, or with the strokes and the place of a sketch go on drawing. */
  protected async sketch(xfdfString?: string, index = -1): Promise<void> {
    // Asked before the modal opens, so that nobody draws a sketch that cannot be uploaded
    // afterwards.
    if (!this.networkService.isConnected())
      return this.utilsService.showOfflineErrorAlert(OfflineErrorType.FLASHCARD_IMAGE_UPLOAD_UNSUPPORTED);
    // Takes the toolbar down without waiting for the timer. While the editor still has focus this
    // call does nothing.
    this.onBlur();
    const drawn = await firstValueOrNull(defer(() => this.sketchModalService.show({ type: 'flashcards', xfdfString })));
    if (!drawn) return;
    // A missing blob counts as a failure even without an error. The check also tells the compiler
    // that the blob exists for the upload below.
    if (drawn.error || !drawn.blob) {
      this.loggerService.error('The sketch could not be taken', drawn.error);
      return void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
    }
    try {
      const { blob, xfdfString: strokes = '' } = drawn;
      const result = await firstValueOrNull(
        this.uploadFlashcardImageService.uploadSketchImage(this.studyset(), blob, strokes),
      );
      if (result) this.takeImage(result, index, true);
    } catch (error) {
      this.tellOfFailedUpload(error);
    }
  }

  /** Photos only lie there; a sketch can be changed. */
  protected onFlashcardImageThumbnailClick(index: number): void {
    // The empty object lets a click on a place that holds no picture end without effect.
    const { xfdfString } = this.images()[index] ?? {};
    // The place goes along so that the new drawing replaces the old one: redrawing the second of
    // three pictures leaves three.
    if (xfdfString) void this.sketch(xfdfString, index);
  }

  protected onRemoveLocalFlashcardImage(index: number): void {
    const removed = this.images()[index];
    // Only a picture with an id from the server is reported as deleted; one without it just leaves
    // the list.
    if (removed?.flashcardImageId) this.imageDeleted.emit(removed.flashcardImageId);
    // Compares objects, not fields, so a second picture with the same content stays. If the place
    // is empty, the list is published with the same pictures.
    this.publish(this.images().filter((image) => image !== removed));
  }

  /** The next pasted picture gets its turn whatever becomes of this one. */
  private async uploadPastedImage(image: HTMLImageElement): Promise<void> {
    // Takes the element out of the page. The object itself lives on, and its address is still read
    // below.
    image.remove();
    try {
      const result = await firstValueOrNull(
        this.uploadFlashcardImageService.uploadImage(this.studyset(), { webPath: image.src }, CameraSource.Photos),
      );
      if (result) this.takeImage(result);
    } catch (error) {
      this.tellOfFailedUpload(error);
    } finally {
      // Frees the address after success and failure alike. It has to wait for the upload, which
      // reads the picture from this very address.
      URL.revokeObjectURL(image.src);
    }
  }

  /**
   * With the default index the picture is appended, otherwise it replaces the one at that place:
   * [a, b] becomes [a, b, new] for -1 and [a, new] for 1.
   */
  private takeImage(result: FlashcardImageUploadResult, index = -1, isSketch = false): void {
    const { flashcardImage, blob, cameraSource, xfdfString = '' } = result;
    const { id: flashcardImageId, localId: localID, source } = flashcardImage;
    const newImage: LocalFlashcardImage = { flashcardImageId, localID, source, xfdfString };
    if (index >= 0) return this.publish(this.images().with(index, newImage));
    // Comes before the list is published, so a parent has the blob before it sees the list with
    // the new picture.
    this.imageUploaded.emit({ newImage, blob, cameraSource, isSketch });
    this.publish([...this.images(), newImage]);
  }

  /**
   * The own signal is set first, so a picture that follows before the parent has handed the list
   * back is added to the longer list. The next list from the parent replaces this one.
   */
  private publish(images: readonly LocalFlashcardImage[]): void {
    this.images.set(images);
    this.updateFlashcardImages.emit(images);
  }

  /**
   * An offline error that the utils service has dealt with gets no second message. Otherwise a
   * localized error names its own reason, such as a refused camera permission, and anything else
   * gets the general upload text.
   */
  private tellOfFailedUpload(error: unknown): void {
    if (this.utilsService.handlePotentialOfflineError(error)) return;
    const text = isLocalizedError(error) ? error.translationKey : 'ERROR.ERROR_UPLOADING_IMAGE';
    void this.customDialogService.showAlertMessage(text);
  }

  private onFocus(): void {
    // The first test keeps the toolbar from being attached, and the event from being tracked,
    // twice; the second drops a focus that has already gone again.
    if (this.isFocused() || !this.hasFocus()) return;
    this.toolbarOverlay.attach(this.toolbarTemplate());
    this.isFocused.set(true);
    this.analyticsService.trackEvent({
      action: 'select_textfield_document_sidebar',
      priority: EventPriority.LOW,
      properties: { textfield: this.textfieldName() },
    });
  }

  private onBlur(): void {
    if (this.hasFocus()) return;
    this.toolbarOverlay.detach();
    this.isFocused.set(false);
  }

  /** The page may have closed while a turn was waited for. */
  private hasFocus(): boolean {
    const editor = this.editor();
    // The order matters: a missing editor or one in destruction ends the expression before its
    // focus is asked for.
    return !!editor && !editor.isInDestruct && editor.s.isFocused();
  }
}
