/*
 * Fills a form from a stored flashcard or starts an empty one, and emits its content as a payload
 * when it is submitted. Texts and images pass through two helpers that are replaced for each card,
 * while tags live in the form as plain ids and are matched with the loaded tags for display. In
 * create mode a submit puts the typed-ahead field on hold, and the parent must answer with reset()
 * once the card is saved or with resume() if it was not. Tag ids change through setTagIds whether
 * the cause is the modal, a removal or a server id.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { CameraSource } from '@capacitor/camera';
import { IonContent } from '@ionic/angular/ion-content';
import { addIcons } from 'ionicons';
import { add } from 'ionicons/icons';
import { distinctUntilChanged, filter, map, switchMap, take } from 'rxjs';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { leaveByButtonOnly } from '@/core/app-state/leave-by-button-only';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { filterDefined } from '@/core/util/stream-operators';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { SketchModalService } from '@/features/documents/public/sketch-modal.service';
import { NimbraMobileComponent } from '@/features/feed/public/nimbra-mobile/nimbra-mobile.component';
import { FlashcardTag, FlashcardTagsService } from '@/features/flashcards/public/flashcard-tags/flashcard-tags.service';
import { TagInputModalService } from '@/features/flashcards/public/flashcard-tags/tag-input-modal.service';
import { TagListComponent } from '@/features/flashcards/public/flashcard-tags/tag-list.component';
import { AdLocation } from '@/models/ad-location';
import { CreateEditFlashcardMode, CreateEditMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { LocalFlashcardImage } from '@/models/flashcard-image';
import { SharedState } from '@/models/shared-state';
import { Studyset } from '@/models/studyset';
import { Tag, TagContentType } from '@/models/tag';
import { AbTestService } from '@/session/ab-test.service';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { SelectModalService } from '@/ui/overlays/select-modal/select-modal.service';
import { FlashcardEditorComponent } from '../flashcard-editor/flashcard-editor.component';
import { CreateFlashcardFormService } from '../flashcard-form/create-flashcard-form.service';
import { FlashcardTextForm, LocalFlashcardImagesControl } from '../flashcard-form/flashcard-form';
import { CreateFlashcardInlineInputComponent } from '../flashcard-inline-input/create-flashcard-inline-input.component';
import { CreateOrUpdateFlashcardPayload, FlashcardImageUploadedEvent } from '../public/editor.types';
import { DraftKeeper } from './draft-keeper';
import { FlashcardImageTracker } from './flashcard-image-tracker';
import { FlashcardTexts } from './flashcard-texts';
import { TypedAheadComponent } from './typed-ahead.component';

// Registers the icon under the name that the options in onShowMoreOptions refer to.
addIcons({ add });

const AddHintOrExplanationOption = { ADD_HINT: 0, ADD_EXPLANATION: 1 } as const;

const FieldLabels = {
  question: 'FLASHCARD_CREATION.CREATE.QUESTION',
  answer: 'FLASHCARD_CREATION.CREATE.ANSWER',
  hint: 'FLASHCARD_CREATION.HINT',
  solution: 'FLASHCARD_CREATION.SOLUTION',
} as const;
/**
 * Derived from the labels, so a field added there is accepted by getFieldLabel at once.
 */
type FieldName = keyof typeof FieldLabels;

/** What analytics call them. */
const ImageSourceNames: Readonly<Partial<Record<CameraSource, string>>> = {
  [CameraSource.Camera]: 'camera_image',
  [CameraSource.Photos]: 'photolibrary',
};

/** Writes a new flashcard or changes one. The page around it saves what is submitted. */
@Component({
  selector: 'app-create-edit-flashcard',
  imports: [
    CreateFlashcardInlineInputComponent,
    FlashcardEditorComponent,
    IonContent,
    MirelColorDirective,
    NgTemplateOutlet,
    NimbraMobileComponent,
    ReactiveFormsModule,
    TagListComponent,
    TypedAheadComponent,
  ],
  templateUrl: './create-edit-flashcard.component.html',
  styleUrl: './create-edit-flashcard.component.css',
})
export class CreateEditFlashcardComponent implements OnInit {
  readonly mode = input.required<CreateEditFlashcardMode>();
  readonly studyset = input<Studyset>();
  /** As it is when the editor opens: later changes do not touch what is being written. */
  readonly flashcard = input<Flashcard>();
  readonly createOrUpdateFlashcard = output<CreateOrUpdateFlashcardPayload>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly flashcardTagsService = inject(FlashcardTagsService);
  private readonly formService = inject(CreateFlashcardFormService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly selectModalService = inject(SelectModalService);
  private readonly sketchModalService = inject(SketchModalService);
  private readonly tagInputModalService = inject(TagInputModalService);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  private readonly translationService = inject(TranslationService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly editor = viewChild(FlashcardEditorComponent);
  private readonly typedAhead = viewChild(TypedAheadComponent);
  protected readonly end = viewChild<ElementRef<HTMLElement>>('end');

  /**
   * Has to stand before tagIds and draftKeeper, whose initialisers already read the form.
   */
  protected readonly form = this.formService.initForm();
  protected readonly isEdit = computed(() => this.mode() === CreateEditFlashcardMode.EDIT);
  /**
   * Undefined until the test group is known, which a template condition treats as no ads.
   */
  protected readonly showAds = toSignal(inject(AbTestService).shouldShowAdsInCreatorMode());
  protected readonly adLocation = AdLocation.MOBILE_CREATE_FLASHCARD;
  private readonly appStoreFacade = inject(AppStoreFacade);
  protected readonly isOffline = toSignal(this.appStoreFacade.showOfflineDisclaimer$, { initialValue: false });
  /** It leaves no room for offers. */
  protected readonly isKeyboardVisible = toSignal(this.appStoreFacade.isKeyboardVisible$, { initialValue: false });

  /** Those that a card of the studyset can get; none until they have loaded. */
  private readonly allParentTags = toSignal(
    toObservable(this.studyset).pipe(
      filterDefined(),
      map(({ id }) => id),
      distinctUntilChanged(),
      switchMap((id) => this.tagsStoreFacade.tags(id, TagContentType.FLASHCARDS)),
      map(({ allParentTags }) => allParentTags),
    ),
    { initialValue: [] as readonly Tag[] },
  );
  /**
   * valueChanges does not emit on subscription, so without the initial value this would be
   * undefined until the first change.
   */
  private readonly tagIds = toSignal(this.form.controls.tagIds.valueChanges, {
    initialValue: this.form.controls.tagIds.value,
  });
  protected readonly flashcardTags = computed(() => {
    const communityAppliedTagIds = this.storedFlashcard?.communityAppliedTagIds ?? [];
    return this.flashcardTagsService.getFlashcardTags(
      { communityAppliedTagIds, tagIds: this.tagIds() },
      this.allParentTags(),
    );
  });

  private readonly draftKeeper = new DraftKeeper(this.form);
  /**
   * This is no signal: flashcardTags picks it up when the tag ids or the loaded tags change.
   * fillForm therefore sets it before the tag ids.
   */
  private storedFlashcard: Flashcard | undefined;
  /**
   * The mode is a required input and cannot be read while fields are initialised. CREATE stands in
   * until fillForm or reset makes a new one with the real mode.
   */
  private texts = new FlashcardTexts(CreateEditFlashcardMode.CREATE);
  private images = new FlashcardImageTracker();

  constructor() {
    // The counterpart of init() in ngOnInit.
    inject(DestroyRef).onDestroy(() => this.sketchModalService.reset());
    // The host must already sit in its parent element when the constructor runs, as it does when
    // Angular creates it from a template.
    leaveByButtonOnly(this.host.parentElement!);
    const changeDetectorRef = inject(ChangeDetectorRef);
    // The state of a form is no signal
    this.form.events.pipe(takeUntilDestroyed()).subscribe(() => changeDetectorRef.markForCheck());
    // What others have put on the card becomes the user's own with the first change
    toObservable(this.allParentTags)
      .pipe(
        filter((tags) => tags.length > 0 && this.isEdit()),
        take(1),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.setTagsFromModal(this.flashcardTags()));
    // Starts once, with the first studyset that arrives, and with the stored card if fillForm has
    // set one by then. A later change of studyset does not start the drafts again.
    toObservable(this.studyset)
      .pipe(filterDefined(), take(1), takeUntilDestroyed())
      .subscribe(({ id }) => this.draftKeeper.start(id, this.storedFlashcard));
    // A new tag that was made offline
    inject(ServerIdsService)
      .replaced$.pipe(takeUntilDestroyed())
      .subscribe(({ tags }) => this.setTagIds(this.form.controls.tagIds.value.map((id) => tags.get(id) ?? id)));
  }

  /**
   * In create mode the form stays as initForm made it. In edit mode a missing card is logged and
   * the user is sent to the library, since there is nothing to change.
   */
  ngOnInit(): void {
    this.sketchModalService.init();
    if (!this.isEdit()) return;
    const flashcard = this.flashcard();
    if (flashcard) return this.fillForm(flashcard);
    this.loggerService.warn('Edit mode opened but no flashcard provided!');
    void this.navigationService.navigateToLibrary();
  }

  /** Makes room for the next card, which gets the same tags, and goes on with what has been typed of it. */
  reset(): void {
    // The helpers are replaced before anything can be submitted, because the click at the end of
    // this method may read them at once for the new card.
    this.texts = new FlashcardTexts(this.mode());
    this.images = new FlashcardImageTracker();
    this.formService.reset(this.form, { shouldKeepTags: true });
    this.draftKeeper.startAnew();
    const fields = this.host.querySelectorAll<HTMLElement>('[contenteditable=true]');
    // If typeInto returns true the new card is submitted straight away. In create mode that puts
    // the field on hold again, and the parent has to answer once more.
    if (this.typedAhead()?.typeInto(fields)) this.createOrUpdateFlashcardClick();
  }

  /** Goes on with the same card, which could not be saved. */
  resume(): void {
    this.typedAhead()?.release();
  }

  /** Gets all tags of the card, whenever one comes or goes. */
  setTagsFromModal(tags: readonly FlashcardTag[]): void {
    const ids = tags.map(({ id }) => id);
    // A linked card also has tags of its own studyset, and before the tags have loaded none is known
    const knownIds = new Set([...ids, ...this.allParentTags().map(({ id }) => id)]);
    // Drops ids that are known but no longer given, and keeps the unknown ones. With 1 and 77 in
    // the form, 1 to 4 loaded and only tag 2 given, the result is 2 and 77.
    this.setTagIds([...ids, ...this.form.controls.tagIds.value.filter((id) => !knownIds.has(id))]);
  }

  protected getFieldLabel(name: FieldName, index = 0): string {
    const label = this.translationService.get(FieldLabels[name]);
    // The first field carries no number: index 0 gives the bare label, index 1 gives the label
    // followed by 2.
    return index ? `${label} ${index + 1}` : label;
  }

  protected openTagInputModal(): void {
    const studyset = this.studyset();
    if (!studyset) return;
    // The component passes itself as the delegate, with the tags as they are at this moment.
    void this.tagInputModalService.open({
      studyset,
      tags: this.flashcardTags(),
      allParentTags: this.allParentTags(),
      delegate: this,
      mode: this.isEdit() ? CreateEditMode.EDIT : CreateEditMode.CREATE,
    });
  }
  protected onRemoveTag(index: number): void {
    const tag = this.flashcardTags()[index];
    // Filters the form's own ids, so those without a loaded tag survive. An index without a tag
    // compares with undefined and removes nothing.
    this.setTagIds(this.form.controls.tagIds.value.filter((id) => id !== tag?.id));
  }

  protected async onShowMoreOptions(): Promise<void> {
    try {
      // An explanation can be added only while its text is null. An empty string means that the
      // field is already there, and the option is disabled.
      const option = await this.selectModalService.showBottomSheetSelection({
        titleTranslationKey: 'FLASHCARD_CREATION.CREATE.MORE_OPTIONS',
        cssClass: 'auto-height-modal',
        radioButtonBottomMargin: 8,
        options: [
          {
            value: AddHintOrExplanationOption.ADD_HINT,
            translationKey: 'FLASHCARD_CREATION.CREATE.ADD_HINT',
            icon: 'add',
          },
          {
            value: AddHintOrExplanationOption.ADD_EXPLANATION,
            translationKey: 'FLASHCARD_CREATION.CREATE.ADD_EXPLANATION',
            icon: 'add',
            isDisabled: this.form.controls.solution.controls.text.value !== null,
          },
        ],
      });
      // Compared explicitly because ADD_HINT is 0, which a plain truth test would take for no
      // choice. Closing the sheet without an option does nothing.
      if (option?.value === AddHintOrExplanationOption.ADD_HINT) this.editor()?.addHintOption();
      if (option?.value === AddHintOrExplanationOption.ADD_EXPLANATION) this.editor()?.createSolutionOption();
    } catch (error) {
      this.loggerService.error(error);
    }
  }

  protected onImageUploaded(event: FlashcardImageUploadedEvent): void {
    this.images.onUploaded(event);
    // A sketch is named as such whatever the camera source says. A source that is absent or has no
    // name in ImageSourceNames is reported as an empty string.
    const source = event.isSketch ? 'sketch' : event.cameraSource && ImageSourceNames[event.cameraSource];
    this.analyticsService.trackEvent({
      action: 'flashcard_image_upload_complete',
      properties: { source: source ?? '' },
    });
  }
  /**
   * Tells the tracker as well as the control, since the submit later hands the images in the
   * controls to the tracker's getChanges.
   */
  protected updateFlashcardImages(images: readonly LocalFlashcardImage[], list: LocalFlashcardImagesControl): void {
    this.images.onShown(images);
    list.setValue(images);
  }

  protected createOrUpdateFlashcardClick(): void {
    // An invalid form emits nothing and does not put the typed-ahead field on hold, so no answer
    // from the parent is awaited.
    if (this.form.invalid) return;
    const { question, answers, hints, solution, tagIds } = this.form.controls;
    // A hint with empty text and no image is left out, while one with an image alone is kept.
    // Answers are not filtered: as many go out as the form has.
    this.createOrUpdateFlashcard.emit({
      questionHtml: this.texts.read(question),
      answerFlashcardEntries: answers.controls.map((answer) => ({
        text: this.texts.read(answer),
        isCorrect: answer.controls.isCorrect.value,
      })),
      hints: hints.controls
        .filter(({ value: { text, localFlashcardImages } }) => text !== '' || localFlashcardImages?.length)
        .map((hint) => this.texts.read(hint)),
      solution: this.texts.read(solution),
      sharedState: this.getSharedState(),
      tagIds: tagIds.value,
      ...this.images.getChanges(this.getShownImages()),
    });
    // After a correction the page closes
    if (!this.isEdit()) this.typedAhead()?.hold();
  }

  /**
   * Rebuilds the form from the stored card. The order counts: helpers first, then the fields, then
   * the images those fields hold, and the tags last.
   */
  private fillForm(flashcard: Flashcard): void {
    this.storedFlashcard = flashcard;
    this.texts = new FlashcardTexts(this.mode());
    this.images = new FlashcardImageTracker(flashcard.flashcardImages);
    // Taken out after texts has been replaced; earlier it would be the helper made for CREATE.
    const { form, formService, texts } = this;
    const { question, answers, hints, solution } = form.controls;
    texts.write(question, flashcard.questionFlashcardEntry.text, flashcard);
    // A card without answers keeps the answer fields of the fresh form, so there is still
    // something to write in.
    if (flashcard.answerFlashcardEntries.length) formService.resetAnswers(form);
    flashcard.answerFlashcardEntries.forEach(({ text, isCorrect }, index) => {
      // The control is added empty first, because write() needs the one at this index. The hints
      // below follow the same two steps.
      formService.addAnswerOption(form, '', isCorrect, index);
      texts.write(answers.at(index), text, flashcard);
    });
    // The server leaves out what a card has not got
    (flashcard.hints ?? []).forEach((hint, index) => {
      formService.addHintOption(form, '', 10 + index);
      texts.write(hints.at(index), hint, flashcard);
    });
    // A missing or empty explanation leaves the control as the form service made it.
    if (flashcard.solution) texts.write(solution, flashcard.solution, flashcard);
    // Comes after all fields have been filled, so that it reads the images of the added answers
    // and hints too.
    this.images.onShown(this.getShownImages());
    this.setTagIds(flashcard.tagIds);
  }

  private getSharedState(): SharedState {
    // A correction keeps the visibility the card has. A new card is private in a partner studyset
    // and public otherwise, also when no studyset is given.
    if (this.storedFlashcard) return this.storedFlashcard.sharedState;
    return this.studyset()?.isPartnerStudyset ? SharedState.PRIVATE : SharedState.PUBLIC;
  }

  private getShownImages(): readonly LocalFlashcardImage[] {
    const { question, answers, hints, solution } = this.form.controls;
    // Has to name each kind of field that can hold images, since one left out would be missing
    // from what the tracker is told at filling and at submit.
    const fields: readonly FlashcardTextForm[] = [question, ...answers.controls, ...hints.controls, solution];
    return fields.flatMap(({ controls }) => controls.localFlashcardImages.value);
  }

  private setTagIds(ids: readonly number[]): void {
    // setValue emits through valueChanges, and that is how the tagIds signal and the displayed
    // tags follow.
    this.form.controls.tagIds.setValue(ids);
  }
}
