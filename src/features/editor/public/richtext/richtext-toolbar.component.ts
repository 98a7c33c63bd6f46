/*
 * Turns presses on the toolbar into changes of the text, and shows the format at the caret on the
 * buttons. A press opens or closes a second row, runs an action on the editor, or is passed to the
 * parent as an output. Actions go through one method that runs them, reports them and reads the
 * format again; the shared refresh signal of the editor service leads to the same reading. The
 * result sits in a signal from which the active buttons and the highlight colour are derived.
 * Separately, the caret's line is scrolled clear of the toolbar once the layout has settled.
 */
import {
  Component,
  ElementRef,
  OnDestroy,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import isEqual from 'fast-deep-equal';
import { debounceTime, filter, fromEvent, merge } from 'rxjs';
import { MessageService } from '@/core/bus/message.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { PlatformService } from '@/core/platform/platform.service';
import { ElementId } from '@/core/util/element-ids';
import { AnalyticsService } from '@/session/analytics.service';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { ColorPickerComponent } from '@/ui/widgets/color-picker/color-picker.component';
import { HorizontalScrollFadeDirective } from '@/ui/widgets/scrolling/horizontal-scroll-fade.directive';
import { RichtextEditorType } from '../editor.types';
import { RichtextEditor, RichtextEditorService } from './richtext-editor.service';
import { scrollCaretIntoView } from '../../richtext/caret-view';
import { richtextBackgroundColors, richtextSmallTextColors, richtextTextColors } from '../../richtext/richtext-colors';
import { insertTable, setParagraphFormat, setTextColor, toggleEmphasis } from '../../richtext/richtext-commands';
import {
  ParagraphFormatOption,
  ParagraphFormatOptions,
  RichtextCurrentFormat,
  readFormat,
} from '../../richtext/richtext-format';
import {
  RichtextSubToolbar,
  RichtextToolbarButton,
  SubToolbars,
  ToolbarIcons,
  toolbarButtons,
} from '../../richtext/richtext-toolbar-buttons';

/** In milliseconds, until the keyboard or a new row has taken its place. */
const LAYOUT_DELAY = 250;

/** What a button does to the text, and what is reported of it. */
interface Action {
  readonly run: (editor: RichtextEditor) => void;
  readonly command: string;
  readonly extraInfo?: string;
}
const command = (name: string) => (editor: RichtextEditor) => void editor.execCommand(name);
/**
 * Buttons without an entry open a second row or ask the parent for a picture or sketch. What is
 * reported may differ from the kit's command: align_left runs justifyleft and is reported as align
 * with left.
 */
const Actions: Readonly<Partial<Record<RichtextToolbarButton, Action>>> = {
  table: { run: insertTable, command: 'insert_table' },
  bold: { run: (editor) => toggleEmphasis(editor, 'bold'), command: 'bold' },
  italic: { run: (editor) => toggleEmphasis(editor, 'italic'), command: 'italic' },
  underline: { run: command('underline'), command: 'underline' },
  strikethrough: { run: command('strikethrough'), command: 'strikethrough' },
  align_left: { run: command('justifyleft'), command: 'align', extraInfo: 'left' },
  align_center: { run: command('justifycenter'), command: 'align', extraInfo: 'center' },
  align_right: { run: command('justifyright'), command: 'align', extraInfo: 'right' },
  ul: { run: command('insertUnorderedList'), command: 'list', extraInfo: 'UL' },
  ol: { run: command('insertOrderedList'), command: 'list', extraInfo: 'OL' },
};

/** The buttons of one editor. They keep the focus in the text, and with it the keyboard on the screen. */
@Component({
  selector: 'app-richtext-toolbar',
  imports: [ColorPickerComponent, HorizontalScrollFadeDirective, IconButtonComponent, TranslatePipe],
  templateUrl: './toolbar/richtext-toolbar.component.html',
  styleUrl: './richtext-toolbar.component.css',
  host: { '(mousedown)': '$event.preventDefault()' },
})
export class RichtextToolbarComponent implements OnDestroy {
  /**
   * May be unset: formatting then does nothing and is not reported, and no scrolling takes place.
   */
  readonly editor = input<RichtextEditor>();
  readonly type = input.required<RichtextEditorType>();
  /** Frames the text on the screen, where that is not just what scrolls around it. */
  readonly editorContainer = input<HTMLElement>();
  /** The form's own button. While it is out of sight, the toolbar shows another. */
  readonly creationIntersectionElement = input<HTMLElement>();
  readonly isCreationButtonDisabled = input(false);
  readonly isEdit = input(false);

  readonly insertImage = output();
  readonly insertSketch = output();
  readonly createEditFlashcard = output();
  /** True each time the toolbar has looked at the text, false when it goes. */
  readonly toolbarToggled = output<boolean>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly richtextEditorService = inject(RichtextEditorService);
  private readonly isTablet = inject(PlatformService).isTablet;
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /**
   * Constants are repeated as fields because a template reaches only members of its class.
   */
  protected readonly ElementId = ElementId;
  protected readonly ParagraphFormatOptions = ParagraphFormatOptions;
  protected readonly RichtextSubToolbar = RichtextSubToolbar;
  protected readonly RichtextToolbarButton = RichtextToolbarButton;
  protected readonly SubToolbars = SubToolbars;
  protected readonly ToolbarIcons = ToolbarIcons;
  protected readonly backgroundColors = richtextBackgroundColors;
  protected readonly textColors = computed(() =>
    this.type() === RichtextEditorType.FLASHCARD ? richtextSmallTextColors : richtextTextColors,
  );
  protected readonly buttons = computed(() => toolbarButtons(this.type(), this.isTablet));
  /**
   * Compared by content, so reading the same format again, which happens with every refresh, does
   * not set off a new rendering.
   */
  protected readonly currentFormat = signal<RichtextCurrentFormat | undefined>(undefined, { equal: isEqual });
  /**
   * Holds a single value, so opening one second row replaces another.
   */
  protected readonly subToolbarContent = signal<RichtextSubToolbar | undefined>(undefined);
  protected readonly isCreationButtonShown = signal(false);
  /**
   * Null for a missing or transparent background, so that no style is set and the text colour is
   * not shown alone.
   */
  protected readonly highlightStyle = computed(() => {
    const { backgroundColor, textColor } = this.currentFormat() ?? {};
    return backgroundColor && backgroundColor !== 'transparent'
      ? { background: backgroundColor, color: textColor }
      : null;
  });
  private readonly subScroll = viewChild<ElementRef<HTMLElement>>('subScroll');

  constructor() {
    // The getter builds a new stream on each read; it is read once here, but both subscriptions
    // below still throttle for themselves.
    const { buttonsRefresh$ } = this.richtextEditorService;
    buttonsRefresh$.pipe(takeUntilDestroyed()).subscribe(() => this.refresh());
    // Not directly in the constructor: the required type has no value there yet, and reading it
    // would throw.
    afterNextRender(() => this.refresh());

    // Listens for clicks only while a second row is open. The cleanup runs before the effect does
    // so again and on destruction, so listeners do not pile up.
    effect((onCleanup) => {
      if (!this.subToolbarContent()) return;
      const subscription = fromEvent(document, 'click').subscribe((event) => this.closeSubToolbar(event));
      onCleanup(() => subscription.unsubscribe());
    });
    // Another element gets a new observer and the old one is disconnected. An observer also
    // reports soon after it starts, which gives the first value without any scrolling.
    effect((onCleanup) => {
      const element = this.creationIntersectionElement();
      if (!element) return;
      const observer = new IntersectionObserver(
        (entries) => this.isCreationButtonShown.set(!entries.some(({ isIntersecting }) => isIntersecting)),
        { rootMargin: `0px 0px ${this.host.offsetHeight}px 0px` },
      );
      observer.observe(element);
      onCleanup(() => observer.disconnect());
    });

    // Closing a row gives undefined and is dropped here. The refresh signals come at least 500 ms
    // apart, so by themselves they let the 250 ms delay below run out even during steady typing.
    const opened$ = toObservable(this.subToolbarContent).pipe(filter(Boolean));
    // Each new line as well, while a second row stays open
    merge(inject(MessageService).onKeyboardDidShow(), opened$, buttonsRefresh$)
      .pipe(debounceTime(LAYOUT_DELAY), takeUntilDestroyed())
      .subscribe(() => this.keepCaretInView());
  }

  ngOnDestroy(): void {
    this.toolbarToggled.emit(false);
  }

  protected isActive(button: RichtextToolbarButton): boolean {
    const format = this.currentFormat();
    switch (button) {
      case 'bold':
        return !!format?.isBold;
      case 'italic':
        return !!format?.isItalic;
      case 'underline':
        return !!format?.isUnderline;
      case 'strikethrough':
        return !!format?.isStrikethrough;
      case 'ul':
      case 'ol':
        // The format names lists in capitals, so ul is compared as UL.
        return format?.listType === button.toUpperCase();
      case 'align_left':
      case 'align_center':
      case 'align_right':
        return button === `align_${format?.textAlign}`;
      default:
        // The first check matters while no row is open: for a button without a row, such as the
        // one for images, undefined would equal undefined and light it up.
        return !!SubToolbars[button] && this.subToolbarContent() === SubToolbars[button];
    }
  }

  /**
   * A second row takes precedence over an action. What has neither is treated as a picture if it
   * is the image button, and as a sketch otherwise.
   */
  protected press(button: RichtextToolbarButton): void {
    const subToolbar = SubToolbars[button];
    const action = Actions[button];
    if (subToolbar) {
      this.toggleSubToolbar(button, subToolbar);
    } else if (action) {
      this.apply(action);
    } else {
      this.track(`insert_${button}`);
      (button === RichtextToolbarButton.IMAGE ? this.insertImage : this.insertSketch).emit();
    }
  }

  protected changeTextColor(color: string): void {
    this.apply({ run: (editor) => setTextColor(editor, color), command: 'font_color', extraInfo: color });
  }

  protected changeBackgroundColor(color: string): void {
    const run = (editor: RichtextEditor) => void editor.execCommand('background', false, color);
    this.apply({ run, command: 'background_color', extraInfo: color });
  }

  protected selectParagraphFormat(option: ParagraphFormatOption): void {
    // Choosing the format that is already set neither touches the text nor gets reported.
    if (option === this.currentFormat()?.paragraphFormat) return;
    this.apply({
      run: (editor) => setParagraphFormat(editor, option),
      command: 'paragraph_format_set',
      extraInfo: option.translationKey.split('.').at(-1)!.toLowerCase(),
    });
  }

  /**
   * The format is read after the command has run, otherwise the buttons would show the state
   * before it.
   */
  private apply({ run, command: name, extraInfo }: Action): void {
    const editor = this.editor();
    if (!editor) return;
    run(editor);
    this.track(name, extraInfo);
    // Not after the interval of the shared signal: a button shows at once what it has done
    this.refresh();
  }

  private toggleSubToolbar(button: RichtextToolbarButton, subToolbar: RichtextSubToolbar): void {
    // Read before the signal is set, since the report at the end needs the earlier state: pressing
    // the button of an open row reports a close.
    const isOpen = this.subToolbarContent() === subToolbar;
    this.subToolbarContent.set(isOpen ? undefined : subToolbar);
    const editor = this.editor();
    // The text may not have the focus yet, for instance when a row is opened before anybody has
    // tapped into it.
    if (editor && !editor.s.isFocused()) editor.s.focus();
    this.track(`${button}_picker_${isOpen ? 'close' : 'open'}`);
    // The same scroll area may hold another row's content, so it goes back to its start. On first
    // opening it may not be rendered yet.
    this.subScroll()?.nativeElement.scrollTo({ left: 0 });
  }

  private closeSubToolbar(event: Event): void {
    // The path is fixed when the click is sent, so an element still counts as inside if a handler
    // has removed it from the page since.
    const isInside = event.composedPath().includes(this.subScroll()?.nativeElement as EventTarget);
    // A toggle has set the row itself by the time the click reaches the document. Without this
    // exception, switching from one row to another would close the new one at once.
    const isToggle = event.target instanceof Element && event.target.classList.contains('sub-toolbar-toggle');
    if (!isInside && !isToggle) this.subToolbarContent.set(undefined);
  }

  private refresh(): void {
    // Runs without an editor too; reading the format has to cope with that.
    this.currentFormat.set(readFormat(this.editor(), this.type()));
    this.toolbarToggled.emit(true);
  }

  private keepCaretInView(): void {
    const editor = this.editor();
    // The toolbar's own element is handed over as the lower limit for the caret's line.
    if (editor) scrollCaretIntoView(editor, this.host, this.editorContainer());
  }

  private track(name: string, extraInfo?: string): void {
    // The extra information is left out altogether when missing or empty, rather than sent as
    // undefined.
    this.analyticsService.trackEvent({
      action: 'richtext_toolbar_click',
      properties: { page: this.type(), command: name, ...(extraInfo && { extraInfo }) },
    });
  }
}
