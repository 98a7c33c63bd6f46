import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectorRef,
  Component,
  DestroyRef,
  ElementRef,
  OnInit,
  TemplateRef,
  afterNextRender,
  booleanAttribute,
  inject,
  input,
  output,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SharedState } from '@/models/shared-state';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { GridColumnDirective, GridColumnLayoutConfig } from '@/ui/kit/grid/grid-column.directive';
import { GridDirective, GridLayoutConfig } from '@/ui/kit/grid/grid.directive';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { TooltipDirective } from '@/ui/kit/tooltip/tooltip.directive';
import { CreateFlashcardFormValidationsService } from '../flashcard-form/create-flashcard-form-validations.service';
import { CreateFlashcardFormService } from '../flashcard-form/create-flashcard-form.service';
import { FlashcardForm, FlashcardTextForm } from '../flashcard-form/flashcard-form';
import { FlashcardEditorTrackingEventsService } from './flashcard-editor-tracking-events.service';

/** What the template of a text field gets. */
export interface FlashcardFieldContext {
  readonly formGroup: FlashcardForm;
  /** Of an answer or a hint. */
  readonly formArrayIndex?: number;
  /** The part of the form that the field is for: unlike its index it stays when others are removed. */
  readonly field: FlashcardTextForm;
}

/** Everything about one flashcard, in the order in which people write it. The fields themselves come from outside. */
@Component({
  selector: 'app-flashcard-editor',
  imports: [
    ButtonComponent,
    GridColumnDirective,
    GridDirective,
    IconButtonComponent,
    NgTemplateOutlet,
    SlideToggleComponent,
    TooltipDirective,
    TranslatePipe,
  ],
  templateUrl: './flashcard-editor.component.html',
  styleUrl: './flashcard-editor.component.css',
  host: { '(keyup)': 'onKeyUp($event)' },
})
export class FlashcardEditorComponent implements OnInit {
  readonly form = input.required<FlashcardForm>();
  readonly studyset = input.required<Studyset>();
  readonly isEdit = input(false, { transform: booleanAttribute });
  /** Without a connection nothing can be added but answers and tags. */
  readonly isOffline = input(false, { transform: booleanAttribute });
  readonly questionRichtextTemplate = input.required<TemplateRef<FlashcardFieldContext>>();
  readonly answerRichtextTemplate = input.required<TemplateRef<FlashcardFieldContext>>();
  readonly hintRichtextTemplate = input.required<TemplateRef<FlashcardFieldContext>>();
  readonly solutionRichtextTemplate = input.required<TemplateRef<FlashcardFieldContext>>();
  readonly tagsTemplate = input.required<TemplateRef<{ readonly formGroup: FlashcardForm }>>();

  // Not the event of a native form, which would arrive here as well: there is none around the fields
  // eslint-disable-next-line @angular-eslint/no-output-native
  readonly submit = output();
  readonly addTagsClicked = output();
  readonly openMoreButtonClicked = output();
  readonly answerOptionCountChange = output();

  protected readonly formService = inject(CreateFlashcardFormService);
  private readonly validationsService = inject(CreateFlashcardFormValidationsService);
  private readonly trackingEventsService = inject(FlashcardEditorTrackingEventsService);
  private readonly changeDetectorRef = inject(ChangeDetectorRef);
  private readonly destroyRef = inject(DestroyRef);
  private readonly moreButton = viewChild<unknown, ElementRef<HTMLElement>>('moreButton', { read: ElementRef });
  private readonly addedFields = viewChildren<ElementRef<HTMLElement>>('addedField');

  protected readonly gridLayoutConfig: readonly GridLayoutConfig[] = [
    { screenSize: 'mobile', columnGap: 'sm', rowGap: 'lg' },
    { screenSize: 'from_tablet_small', columnGap: 'sm', rowGap: 'lg' },
  ];
  protected readonly gridColumnLayoutConfig: readonly GridColumnLayoutConfig[] = [
    { screenSize: 'mobile', start: 1, end: -1 },
    { screenSize: 'from_tablet_small', start: 2, end: 10, hasEndSpan: true },
    { screenSize: 'from_tablet_large', start: 3, end: 8, hasEndSpan: true },
  ];
  /** Of answers and hints. */
  private nextId = 1;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // Before the text field hears of it, which would begin a new line
    afterNextRender(() =>
      nativeElement.addEventListener('keydown', (event) => this.onKeyDown(event), { capture: true }),
    );
  }

  ngOnInit(): void {
    const form = this.form();
    const { shareFlashcards } = this.studyset().permissions;
    this.formService.setSharingMode(form, shareFlashcards ? SharedState.PUBLIC : SharedState.PRIVATE);
    // The state of a form is no signal
    form.events.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.changeDetectorRef.markForCheck());
  }

  addAnswerOption(): void {
    this.formService.addAnswerOption(this.form(), '', false, this.nextId++);
    this.focusNewField();
    this.trackAddition('answer');
    this.answerOptionCountChange.emit();
  }
  toggleCorrectness(index: number): void {
    this.trackingEventsService.createFlashcardToggleMcCorrectnessEvent();
    this.formService.toggleAnswerOption(this.form(), index);
  }
  removeAnswerOption(index: number): void {
    this.trackingEventsService.createFlashcardRemoveMcOptionEvent();
    this.formService.removeAnswerOption(this.form(), index);
    // The focus goes with the button that was pressed
    this.moreButton()?.nativeElement.focus();
    this.answerOptionCountChange.emit();
  }

  addHintOption(text = ''): void {
    this.formService.addHintOption(this.form(), text, this.nextId++);
    this.focusNewField();
    this.trackAddition('hint');
  }
  removeHintOption(index: number): void {
    this.formService.removeHintOption(this.form(), index);
  }
  createSolutionOption(text = ''): void {
    this.formService.addSolutionOption(this.form(), text);
    this.focusNewField();
    this.trackAddition('solution');
  }
  removeSolutionOption(): void {
    this.formService.removeSolutionOption(this.form());
  }

  onSubmit(): void {
    if (this.form().invalid) return;
    if (this.isEdit()) this.trackingEventsService.editFlashcardEvent();
    this.submit.emit();
  }
  /** By keys. Whoever listens checks the form. */
  triggerSaveFlashcard(): void {
    this.submit.emit();
  }

  protected openMoreOptionsForMobile(event: Event): void {
    event.stopPropagation();
    this.openMoreButtonClicked.emit();
  }

  /** The first thing to complain about. */
  protected errorKey(): string | undefined {
    const form = this.form();
    if (this.validationsService.hasQuestionError(form)) return 'FLASHCARD_CREATION.CREATE.ERROR_NO_EMPTY_QUESTION';
    if (this.validationsService.hasAnswerError(form)) return 'FLASHCARD_CREATION.CREATE.ERROR_NO_EMPTY_ANSWER';
    if (this.validationsService.hasAtLeastOneCorrectAnswer(form)) return undefined;
    return 'FLASHCARD_CREATION.CREATE.ERROR_AT_LEAST_ONE_CORRECT_ANSWER';
  }

  /** Tells several hints apart. */
  protected getHintSuffix(index: number): string {
    return this.form().controls.hints.length > 1 ? ` ${index + 1}` : '';
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey)) return;
    event.preventDefault();
    event.stopPropagation();
    // Nobody hears of keys that are released while this one is held
    if (event.metaKey && !event.repeat) this.triggerSaveFlashcard();
  }
  protected onKeyUp({ key, ctrlKey }: KeyboardEvent): void {
    if (key === 'Enter' && ctrlKey) this.triggerSaveFlashcard();
  }

  /** Whoever adds a field wants to write into it. */
  private focusNewField(): void {
    const getElements = () => this.addedFields().map(({ nativeElement }) => nativeElement);
    const others = new Set(getElements());
    // Its editor comes with the next rendering
    setTimeout(() => {
      const field = getElements().find((element) => !others.has(element));
      field?.querySelector<HTMLElement>('[contenteditable=true]')?.focus();
    });
  }

  private trackAddition(textField: 'answer' | 'hint' | 'solution'): void {
    this.trackingEventsService.onCreationElementAddEvent({
      textField,
      mode: this.isEdit() ? 'edit' : 'create',
      ...getStudysetEventProperties(this.studyset()),
    });
  }
}
