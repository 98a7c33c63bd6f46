/*
 * Holds the name, colour, visibility and main topic of a studyset in one reactive form. An effect
 * refills the form when the studyset input changes, and whether there is a studyset also decides
 * the mode, which shapes the button text and the opening event. Submitting sends the values of a
 * valid form to the API under the loading service. The result leaves through an output, so the
 * parent decides what comes next; a failure ends in a log entry and a message.
 */
import { Component, afterNextRender, computed, effect, inject, input, output, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ContentDestinationSelectionMode } from '@/core/analytics/tracking-source';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { GlobalElementId } from '@/core/util/element-ids';
import { noWhitespaceValidator } from '@/core/util/no-whitespace.validator';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { ColorCarouselSelectorComponent } from '@/ui/kit/color-carousel-selector/color-carousel-selector.component';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { FormFieldComponent, LabelComponent } from '@/ui/kit/form-field/form-field.component';
import { InputDirective } from '@/ui/kit/form-field/input.directive';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { UtilsService } from '@/ui/overlays/utils.service';
import { MaintopicDropdownComponent } from '../maintopics/maintopic-dropdown.component';

/**
 * Both limits are inclusive: a name of 3 characters passes, one of 2 does not.
 */
const STUDYSET_NAME_MIN_LENGTH = 3;
const STUDYSET_NAME_MAX_LENGTH = 100;

/**
 * Partial on purpose: a destination without an entry yields undefined, and the button then takes
 * its text from the mode.
 */
const SubmitButtonKeys: Readonly<Partial<Record<ContentDestinationSelectionMode | 'onboarding', string>>> = {
  onboarding: 'CONTINUE',
  [ContentDestinationSelectionMode.ADD]: 'CREATE_AND_ADD_FLASHCARDS_BUTTON',
  [ContentDestinationSelectionMode.ADD_AI_FLASHCARD]: 'CREATE_AND_ADD_FLASHCARDS_BUTTON',
  [ContentDestinationSelectionMode.MOVE]: 'CREATE_AND_MOVE_FLASHCARDS_BUTTON',
  [ContentDestinationSelectionMode.ADD_NOTE]: 'CREATE_AND_ADD_NOTE_BUTTON',
};

/** The new form for a studyset, which makes it by itself. Only builds for development show it, behind a toggle. */
@Component({
  selector: 'app-studyset-creation-form',
  imports: [
    ButtonComponent,
    ColorCarouselSelectorComponent,
    FormFieldComponent,
    InputDirective,
    LabelComponent,
    MaintopicDropdownComponent,
    MirelColorDirective,
    ReactiveFormsModule,
    SlideToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './studyset-creation-form.component.html',
  styleUrl: './studyset-creation-form.component.css',
})
export class StudysetCreationFormComponent {
  readonly contentDestinationSelectionMode = input<ContentDestinationSelectionMode | 'onboarding'>();
  /** Fills the form. */
  readonly studyset = input<Studyset>();

  /** With the new studyset. */
  readonly afterSubmit = output<Studyset>();
  readonly nameKeyUpEnter = output();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly utilsService = inject(UtilsService);

  /**
   * The nonNullable controls go back to their initial values on reset, here an empty name, colour
   * 1 and not shared, where others would become null. For the main topic null is a real value and
   * means none. Validators.required is needed beside the minimum length, because minLength lets an
   * empty text pass.
   */
  protected readonly form = new FormGroup({
    name: new FormControl('', {
      nonNullable: true,
      validators: [
        Validators.required,
        Validators.minLength(STUDYSET_NAME_MIN_LENGTH),
        Validators.maxLength(STUDYSET_NAME_MAX_LENGTH),
        noWhitespaceValidator,
      ],
    }),
    colorId: new FormControl(1, { nonNullable: true }),
    shared: new FormControl(false, { nonNullable: true }),
    maintopicId: new FormControl<number | null>(null),
  });
  /**
   * valueChanges does not emit the value a control starts with, so the initial value here must
   * match the 1 in the form. The reset and setValue in fill emit too, which keeps the signal in
   * step.
   */
  protected readonly colorId = toSignal(this.form.controls.colorId.valueChanges, { initialValue: 1 });
  /**
   * Undefined until the store has emitted, so the template must cope with a third state beside
   * true and false.
   */
  protected readonly isPupil = toSignal(inject(UserStoreFacade).isPupil$);
  /**
   * Remembers whether the studyset came in as shared. It is set in fill and does not follow the
   * toggle, unlike the control's own value.
   */
  protected readonly isInitiallyPublic = signal(false);
  protected readonly mode = computed(() => (this.studyset() ? CreateEditMode.EDIT : CreateEditMode.CREATE));
  /**
   * A listed destination wins over the mode: MOVE gives the key ending in
   * CREATE_AND_MOVE_FLASHCARDS_BUTTON even when a studyset is set. Without a destination the key
   * ends in SAVE with a studyset and in CREATE without one.
   */
  protected readonly createEditButtonTranslationKey = computed(() => {
    const destination = this.contentDestinationSelectionMode();
    const key = destination && SubmitButtonKeys[destination];
    return `STUDYSET_CREATION_FORM.SUBMIT_BUTTON.${key ?? (this.mode() === CreateEditMode.EDIT ? 'SAVE' : 'CREATE')}`;
  });

  /**
   * Templates reach only members of the class, so the imported constant is repeated as a field.
   */
  protected readonly GlobalElementId = GlobalElementId;
  protected readonly studysetNameMaxLength = STUDYSET_NAME_MAX_LENGTH;

  constructor() {
    // Only the studyset input may trigger a refill. fill runs untracked, because signals read in
    // it, or by listeners to the form, would otherwise become dependencies and a change to them
    // could overwrite what the user has typed.
    effect(() => {
      const studyset = this.studyset();
      untracked(() => this.fill(studyset));
    });
    // Inputs are not yet set while the constructor runs, so the mode would be CREATE even for an
    // existing studyset. After the first render it is right, and the callback runs just once.
    afterNextRender(() =>
      this.analyticsService.trackEvent({
        action: 'create_subject_open',
        // Reports know it with the blank
        properties: { source: this.mode() === CreateEditMode.EDIT ? 'edit_subject' : 'create_ subject' },
      }),
    );
  }

  protected submitForm(): void {
    if (this.form.invalid) return;
    // getRawValue includes disabled controls. form.value would leave out shared once fill has
    // disabled it.
    const { name, colorId, shared: isShared, maintopicId } = this.form.getRawValue();
    // Not ended with the page: what has begun here is done to its end
    this.loadingService
      .whileLoading(() =>
        this.studysetsService.createStudyset({ name, colorId, isShared, maintopicId: maintopicId ?? undefined }),
      )
      .subscribe({ next: (studyset) => this.afterSubmit.emit(studyset), error: this.showError });
  }

  /**
   * An arrow function in a field, so that it can be handed to subscribe by its bare name and still
   * have the right this.
   */
  private readonly showError = (error: unknown) => {
    this.loggerService.error(error);
    // The alert is left out when the offline handler reports that it has dealt with the error, so
    // the user does not get two messages for one failure.
    if (!this.utilsService.handlePotentialOfflineError(error))
      void this.customDialogService.showAlertMessage('ERROR.ERROR_CREATE_SUBJECT');
  };

  private fill(studyset: Studyset | undefined): void {
    // Comes before the check below, so that values of an earlier studyset do not stay behind when
    // the input becomes undefined. It also clears the touched and dirty marks.
    this.form.reset();
    this.isInitiallyPublic.set(!!studyset?.shared);
    if (!studyset) return;
    // setValue throws when a control's value is undefined, so a missing main topic has to become
    // null.
    const { name, shared, colorId, maintopicId = null } = studyset;
    this.form.setValue({ name, shared, colorId, maintopicId });
    // Once shared, a studyset can't be made private with this toggle. Its value still reaches
    // submitForm through getRawValue.
    if (shared) this.form.controls.shared.disable();
  }
}
