/*
 * Keeps a reactive form in step with the studyset that the parent passes in and emits a tidied
 * value on submit. A new input is merged into the form, where fields that the user has changed
 * win. After the first render the opening is tracked, and a new studyset takes over the subject
 * that is current in the library. Choosing a subject sets its colour as well. Signals mirror
 * single form controls for the template, and labels, locations and analytics names are derived
 * from the mode.
 */
import {
  Component,
  DestroyRef,
  afterNextRender,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import equal from 'fast-deep-equal';
import { distinctUntilChanged, filter, switchMap, take } from 'rxjs';
import { EventPriority, EventProperties } from '@/core/analytics/analytics-event';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { MessageService } from '@/core/bus/message.service';
import { HelpCenterTopic } from '@/core/config/help-center';
import { FeatureToggle, FeatureToggleService } from '@/core/feature-toggles/feature-toggle.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { ElementId } from '@/core/util/element-ids';
import { noWhitespaceValidator } from '@/core/util/no-whitespace.validator';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { DeferredTutorialAction, DeferredTutorialService } from '@/features/guidance/public/deferred-tutorial.service';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Maintopic } from '@/models/maintopic';
import { PseudoMaintopicId, isPseudoMaintopicId } from '@/models/pseudo-maintopics';
import { Studyset } from '@/models/studyset';
import { StudysetDetailSelection } from '@/models/studyset-detail-tab';
import { AnalyticsService } from '@/session/analytics.service';
import { InAppBrowserService } from '@/session/in-app-browser.service';
import { NavigationService } from '@/session/navigation.service';
import { TargetMarketService } from '@/session/target-market.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColorCarouselSelectorComponent } from '@/ui/kit/color-carousel-selector/color-carousel-selector.component';
import { ColorUtils } from '@/ui/kit/color/color-utils';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { CustomDialogButtonType } from '@/ui/overlays/custom-dialog/custom-dialog';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { DateInputComponent } from '@/ui/widgets/date-time-input/date-input.component';
import { MaintopicSingleSelectButtonComponent } from '../../maintopics/maintopic-single-select-button/maintopic-single-select-button.component';
import { StudysetCreationFormComponent } from '../../studyset-creation-form/studyset-creation-form.component';
import { MaintopicSelectionLocation, StudysetFormPrefill, StudysetFormValue } from '../studyset-creation.types';

const MIN_NAME_LENGTH = 3;
/**
 * Goes to the template as maxNameLength and is no validator of the form.
 */
const MAX_NAME_LENGTH = 100;

/**
 * Modes without an entry fall back to the plain label for creating or saving.
 */
const CreateButtonKeys: Readonly<Partial<Record<ContentDestinationSelectionMode, string>>> = {
  [ContentDestinationSelectionMode.ADD]: 'CREATE_SUBJECT.CREATE_AND_ADD_FLASHCARDS_BUTTON',
  [ContentDestinationSelectionMode.ADD_AI_FLASHCARD]: 'CREATE_SUBJECT.CREATE_AND_ADD_FLASHCARDS_BUTTON',
  [ContentDestinationSelectionMode.MOVE]: 'CREATE_SUBJECT.CREATE_AND_MOVE_FLASHCARDS_BUTTON',
  [ContentDestinationSelectionMode.ADD_NOTE]: 'CREATE_SUBJECT.CREATE_AND_ADD_NOTE_BUTTON',
};

/** Name, subject, colour, exam date and sharing of a studyset. The page around it saves what is submitted. */
@Component({
  selector: 'app-create-edit-studyset',
  imports: [
    ButtonComponent,
    ColorCarouselSelectorComponent,
    DateInputComponent,
    FormFieldComponent,
    IconButtonComponent,
    InputDirective,
    IonContent,
    LabelComponent,
    MaintopicSingleSelectButtonComponent,
    MirelColorDirective,
    ReactiveFormsModule,
    SlideToggleComponent,
    StudysetCreationFormComponent,
    TranslatePipe,
  ],
  templateUrl: './create-edit-studyset.component.html',
  styleUrl: './create-edit-studyset.component.css',
  host: { '[class.modal]': 'isModal()' },
})
export class CreateEditStudysetComponent {
  readonly mode = input<CreateEditMode>(CreateEditMode.CREATE);
  /** A new value replaces what stands in the form, except for what the user has changed there. */
  readonly studyset = input<StudysetFormPrefill>();
  /** What happens with the new studyset; the button says it. */
  readonly contentDestinationSelectionMode = input<ContentDestinationSelectionMode>();
  readonly hideExamDate = input(false, { transform: booleanAttribute });
  readonly isModal = input(false, { transform: booleanAttribute });
  readonly trackingSource = input<string>();

  readonly createOrUpdateStudyset = output<StudysetFormValue>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly deferredTutorialService = inject(DeferredTutorialService);
  private readonly inAppBrowserService = inject(InAppBrowserService);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly navigationService = inject(NavigationService);
  private readonly translationService = inject(TranslationService);

  /**
   * An empty examDate stands for no date. The subject is null until the form is filled or a
   * subject is chosen, which is why that control alone is nullable.
   */
  protected readonly studysetForm = new FormGroup({
    studysetName: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(MIN_NAME_LENGTH), noWhitespaceValidator],
    }),
    colorId: new FormControl(1, { nonNullable: true }),
    shared: new FormControl(false, { nonNullable: true }),
    examDate: new FormControl('', { nonNullable: true }),
    maintopicId: new FormControl<number | null>(null),
  });
  private readonly controls = this.studysetForm.controls;
  /**
   * What fill last took from the input, before the user's changes were laid over it. Undefined
   * until the first fill, when no field counts as changed.
   */
  private filled: ReturnType<typeof this.studysetForm.getRawValue> | undefined;

  /**
   * Compares by content, as the form builds a new object for each change. A disabled control is
   * missing from valueChanges, so shared is not in it once it is locked.
   */
  readonly formValueChanges = outputFromObservable(this.studysetForm.valueChanges.pipe(distinctUntilChanged(equal)));

  /**
   * valueChanges tells only of later changes, so the initial value has to be given here.
   */
  protected readonly colorId = toSignal(this.controls.colorId.valueChanges, {
    initialValue: this.controls.colorId.value,
  });
  protected readonly examDate = toSignal(this.controls.examDate.valueChanges, { initialValue: '' });
  /**
   * Undefined until the id is first set, and null is passed on as undefined. A new id drops the
   * lookup of the one before.
   */
  protected readonly currentMaintopic = toSignal(
    this.controls.maintopicId.valueChanges.pipe(
      switchMap((id) => this.maintopicsStoreFacade.maintopicById(id ?? undefined)),
    ),
  );
  protected readonly isPupil = toSignal(inject(UserStoreFacade).isPupil$);
  protected readonly isKeyboardVisible = toSignal(inject(AppStoreFacade).isKeyboardVisible$);
  protected readonly isEditing = computed(() => this.mode() === CreateEditMode.EDIT);
  /** The new form only creates. */
  protected readonly isRedesign = computed(() => this.hasRedesign && !this.isEditing());
  /**
   * Read once on creation. It stands below isRedesign, which works because a computed is evaluated
   * only when it is read; the same goes for targetMarketService.
   */
  private readonly hasRedesign = inject(FeatureToggleService).getFeatureToggleSync({
    featureToggle: FeatureToggle.IS_REDESIGN,
    valueToUseInProduction: false,
  });
  /** Others may have it already: what was public stays so. */
  protected readonly isInitiallyPublic = computed(() => this.isEditing() && !!this.studyset()?.shared);
  protected readonly location = computed(() =>
    this.isEditing() ? MaintopicSelectionLocation.STUDYSET_EDIT : MaintopicSelectionLocation.STUDYSET_CREATE,
  );
  protected readonly createEditButtonTranslationKey = computed(() => {
    // A destination with a label of its own comes before the mode: ADD_NOTE shows the note label
    // even while editing.
    const mode = this.contentDestinationSelectionMode();
    return (
      (mode && CreateButtonKeys[mode]) ??
      (this.isEditing() ? 'EDIT_SUBJECT.SAVE_BUTTON' : 'CREATE_SUBJECT.CREATE_BUTTON')
    );
  });
  /** The help centre of the United States has nothing about it. */
  protected readonly showSharingHelp = computed(() => this.targetMarketService.targetMarket() === 'core');
  private readonly targetMarketService = inject(TargetMarketService);
  /**
   * Prefix of action names and part of the category: editing gives edit_subject_open and
   * mobile_app_edit_subject.
   */
  private readonly analyticsCategory = computed(() => (this.isEditing() ? 'edit_subject' : 'create_subject'));

  /**
   * The template reaches only members of the class, hence these two.
   */
  protected readonly ElementId = ElementId;
  protected readonly maxNameLength = MAX_NAME_LENGTH;

  constructor() {
    // Runs again for a new studyset only. Without untracked, signals that fill reads, such as the
    // mode, would become dependencies and refill the form as well. Without a studyset the form
    // keeps its defaults.
    effect(() => {
      const studyset = this.studyset();
      if (studyset) untracked(() => this.fill(studyset));
    });
    // After the form has been filled: the subject that the user looks at in the library wins
    afterNextRender(() => this.onShown());
    // takeUntilDestroyed without an argument needs the injection context, which the constructor
    // still has; onShown runs later and passes destroyRef.
    inject(MessageService)
      .onCreateStudysetViewDidEnter()
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.deferredTutorialService.onActionsExecutable([DeferredTutorialAction.CREATE_SUBJECT_SHARE]));
  }

  protected onMaintopicSelected({ id, colorId }: Maintopic): void {
    // The subject brings its colour along and replaces one picked before. Patched together, the
    // two make one change of the form and not two.
    this.studysetForm.patchValue({ maintopicId: id, colorId: ColorUtils.normalizeColorId(colorId) });
  }

  protected onColorChange(): void {
    this.track('create_subject_change_color', {}, EventPriority.LOW);
  }

  protected onAfterSubmit({ id }: Studyset): void {
    void this.navigationService.navigateBackToStudyset(id, 'create_studyset', StudysetDetailSelection.FLASHCARDS);
  }
  protected closeKeyboard(): void {
    // Taking the focus from the field is what closes the on-screen keyboard.
    (document.activeElement as HTMLElement | null)?.blur();
  }

  protected onExamDateChange(examDate: string): void {
    this.controls.examDate.setValue(examDate);
    // An emptied date is not counted as set; clearing has an event of its own.
    if (examDate) this.track(`${this.analyticsCategory()}_set_exam_date`, { examDate });
  }
  protected onExamDateClear(): void {
    this.track(`${this.analyticsCategory()}_clear_exam_date`);
    this.controls.examDate.setValue('');
  }

  protected createOrEditStudyset(): void {
    // Also what is locked
    const { studysetName, maintopicId, ...value } = this.studysetForm.getRawValue();
    // Where no subject is given, fill puts in the id of the entry for all subjects. That id names
    // no real subject, so it is sent as null, as is that of any other such entry.
    const isSubject = maintopicId !== null && !isPseudoMaintopicId(maintopicId);
    this.createOrUpdateStudyset.emit({
      ...value,
      studysetName: studysetName.trim(),
      maintopicId: isSubject ? maintopicId : null,
    });
  }

  protected showExamDateHelp(): void {
    void this.customDialogService.showCustomDialog({
      text: this.translationService.get('CREATE_EDIT_SUBJECT.EXAM_DATE_HELP'),
      buttons: [{ type: CustomDialogButtonType.PRIMARY, textTranslationKey: 'GLOBAL.OK' }],
    });
  }

  protected showSharingHelpDialog(): void {
    void this.customDialogService.showCustomDialog({
      heading: this.translationService.get('SUBJECT.HELP_TITLE'),
      text: this.translationService.get('SUBJECT.HELP_MESSAGE'),
      buttons: [
        { type: CustomDialogButtonType.SECONDARY_ACCENT, textTranslationKey: 'GLOBAL.OK' },
        {
          type: CustomDialogButtonType.PRIMARY,
          textTranslationKey: 'GLOBAL.LEARN_MORE',
          handler: () => this.inAppBrowserService.openZendeskHelpLink(HelpCenterTopic.SUBJECTS),
        },
      ],
    });
  }

  /**
   * Defaults stand in for missing values, so that each control gets one, which setValue demands.
   */
  private fill({ studysetName = '', colorId = 1, shared, examDate, maintopicId }: StudysetFormPrefill): void {
    const filled = {
      studysetName,
      colorId,
      shared,
      examDate: examDate ?? '',
      maintopicId: maintopicId ?? PseudoMaintopicId.ALL_SUBJECTS,
    };
    // A field counts as changed by the user when it differs from the last fill. If Bio was filled
    // in and the user made it Biology, a new studyset with the name Chemistry and colour 3 changes
    // the colour but not the name. The values are primitives, so !== compares them by content.
    const changed = Object.entries(this.studysetForm.getRawValue()).filter(
      ([field, value]) => this.filled && value !== this.filled[field as keyof typeof filled],
    );
    this.studysetForm.setValue({ ...filled, ...Object.fromEntries(changed) });
    // Keeps the incoming values and not the merged ones; else the user's changes would look
    // untouched at the next fill and be lost.
    this.filled = filled;
    // Sharing can then no longer be switched off in the form. setValue still reaches a disabled
    // control, and getRawValue still reads it.
    if (this.isInitiallyPublic()) this.controls.shared.disable();
  }

  private onShown(): void {
    // It tells by itself
    if (this.isRedesign()) return;
    this.analyticsService.trackPageView(this.isEditing() ? 'EditSubject' : 'CreateSubject');
    this.analyticsService.trackEvent({
      action: `${this.analyticsCategory()}_open`,
      properties: { source: this.trackingSource() },
    });
    // The subject of a studyset that exists must not give way to the one in the library.
    if (this.isEditing()) return;
    // Only the subject current at opening counts; later changes in the library leave the form
    // alone. It is set like a user's choice, so a later fill keeps it where it differs from the
    // last one.
    this.maintopicsStoreFacade.currentMaintopic$
      .pipe(take(1), takeUntilDestroyed(this.destroyRef))
      .subscribe((maintopic) => maintopic && this.onMaintopicSelected(maintopic));
  }

  /**
   * Category and source come after the spread, so a caller's properties cannot replace them.
   */
  private track(action: string, properties: EventProperties = {}, priority?: EventPriority): void {
    const category = `mobile_app_${this.analyticsCategory()}`;
    this.analyticsService.trackEvent({
      action,
      priority,
      properties: { ...properties, category, source: this.trackingSource() },
    });
  }
}
