import { Component, OnInit, computed, inject, input, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ControlValueAccessor, FormControl, NG_VALUE_ACCESSOR } from '@angular/forms';
import { EventPriority } from '@/core/analytics/analytics-event';
import { TranslationService } from '@/core/i18n/translation.service';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { mapEditorToolbarEvent } from '@/ui/rich-text/map-editor-toolbar-event';
import { FlashcardImageUploadedEvent, LocalFlashcardImage, RichtextEditorType } from '../public/editor.types';
import { RichtextEditorComponent } from '../public/richtext/richtext-editor.component';
import { RichtextEditor, RichtextEditorService, RichtextOptions } from '../public/richtext/richtext-editor.service';

/** A text of a flashcard with the pictures that belong to it. The value is the text alone, as HTML. */
@Component({
  selector: 'app-create-flashcard-inline-input',
  imports: [RichtextEditorComponent],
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

  readonly imageUploaded = output<FlashcardImageUploadedEvent>();
  readonly imageDeleted = output<number>();
  readonly createEditFlashcard = output();
  readonly toolbarToggled = output<boolean>();
  readonly updateFlashcardImages = output<readonly LocalFlashcardImage[]>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly richtextEditorService = inject(RichtextEditorService);
  private readonly translationService = inject(TranslationService);

  protected readonly RichtextEditorType = RichtextEditorType;
  protected readonly richtextControl = new FormControl('', { nonNullable: true });
  protected richtextOptions!: RichtextOptions;
  protected readonly editor = signal<RichtextEditor | undefined>(undefined);
  protected readonly disabled = signal(false);
  protected readonly isFocused = signal(false);
  protected readonly isResetting = signal(false);
  protected readonly hasThumbnails = computed(() => this.localFlashcardImages().length > 0);
  protected readonly placeholderTranslation = computed(() =>
    this.translationService.get(this.placeholderTranslationKey()),
  );
  private readonly source = computed(() => (this.isEdit() ? 'creation' : 'learning'));
  private readonly textfieldName = computed(() => this.feature().replace('flashcard-', ''));

  private onChange: (html: string) => void = () => undefined;
  private onTouched: () => void = () => undefined;

  constructor() {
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
      onFocus: () => setTimeout(() => this.onFocus()),
      onBlur: () => setTimeout(() => this.onBlur()),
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
    this.richtextControl.setValue(html ?? '');
  }
  registerOnChange(onChange: (html: string) => void): void {
    this.onChange = onChange;
  }
  registerOnTouched(onTouched: () => void): void {
    this.onTouched = onTouched;
  }
  setDisabledState(isDisabled: boolean): void {
    this.disabled.set(isDisabled);
  }

  /** Gives the field a fresh editor, which knows nothing of the card before. Its pictures belong to the form. */
  reset(): void {
    this.isResetting.set(true);
    setTimeout(() => this.isResetting.set(false));
  }

  private onFocus(): void {
    if (this.isFocused() || !this.editor()?.s.isFocused()) return;
    this.isFocused.set(true);
    this.analyticsService.trackEvent({
      action: 'select_textfield_document_sidebar',
      priority: EventPriority.LOW,
      properties: { textfield: this.textfieldName() },
    });
  }

  private onBlur(): void {
    if (!this.editor()?.s.isFocused()) this.isFocused.set(false);
  }
}
