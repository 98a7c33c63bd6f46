import { Injectable, NgZone, inject } from '@angular/core';
import { Observable, Subject, fromEvent, merge, throttleTime } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { sanitizeHtmlForEditor } from '@/ui/rich-text/sanitize-html';
import { RichtextEditorType } from '../editor.types';
import { ElementIdKeeper } from '../../richtext/element-id-keeper';
import { Jodit } from '../../richtext/jodit-kit';
import { hasRaisedText, plainTextToHtml, readFormattedText } from '../../richtext/pasted-text';
import { ImageCommands, RichtextPopupCommand, TableCommands, createPopupMenu } from '../../richtext/richtext-popups';

export type RichtextEditor = Jodit;
export type RichtextOptions = NonNullable<Parameters<typeof Jodit.make>[1]>;

export interface RichtextEditorConfig {
  readonly type: RichtextEditorType;
  /** Shown while the editor is empty. */
  readonly placeholderTranslationKey: string;
  readonly onInitialized: (editor: RichtextEditor) => void;
  readonly onFocus?: () => void;
  readonly onBlur?: () => void;
  /** Before a command formats or inserts something; typing is none. */
  readonly onCommandsBefore?: (command: string, parameter?: string) => void;
  /** Whether a summary has the image itself; pictures of other pages, which may have ids too, are uploaded. */
  readonly hasImage?: (id: string) => boolean;
}

/** Somebody wants to go on with a sketch of a summary. */
export interface EditSketchRequest {
  readonly summaryImageId: number;
  /** Which the new drawing is to replace. */
  readonly selectedImage: HTMLImageElement;
}

/** In milliseconds. */
const REFRESH_INTERVAL = 500;
/** Keys that the kit handles itself, and what choosing from a popup does, which is reported by another name. */
const InnerCommand = /^(enter|delete|selectall|(delete|backspace)(word|sentence)?button|table.*)$/;
/** Elements that stand within a line. */
const TextFormat = /^(a|b|code|em|font|i|mark|s|small|span|strike|strong|sub|sup|u)$/i;

const SharedOptions: RichtextOptions = {
  // The app has a toolbar of its own
  toolbar: false,
  statusbar: false,
  inline: true,
  tabIndex: 0,
  // Looks as it will on the card
  editorClassName: 'rich-text-view',
  triggerChangeEvent: false,
  askBeforePasteHTML: false,
  askBeforePasteFromWord: false,
  // What comes here has been made safe, and for flashcards plain
  defaultActionOnPaste: 'insert_as_html',
  enableDragAndDropFileToEditor: false,
  // Each step holds the whole text
  history: { maxHistoryLength: 100 },
  toolbarInlineDisableFor: ['a', 'iframe', 'jodit', 'jodit-media', 'selection', 'toolbar'],
  wrapNodes: {
    // Only formatted text gets a block around it; whatever else stands alone in a text stays as it is
    exclude: Object.assign(new Set(), { has: (tag: string) => !TextFormat.test(tag) }),
    emptyBlockAfterInit: true,
  },
} as RichtextOptions;

export const FlashcardRichtextOptions: RichtextOptions = {
  ...SharedOptions,
  enter: 'div',
  disablePlugins: ['justify', 'selectCells', 'table'],
};

export const SummaryRichtextOptions: RichtextOptions = {
  ...SharedOptions,
  enter: 'p',
};

/** Sets the editor kit up, in the same way for every editor of the app. */
@Injectable({ providedIn: 'root' })
export class RichtextEditorService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly translationService = inject(TranslationService);
  private readonly zone = inject(NgZone);

  private readonly refresh$ = new Subject<void>();
  private readonly sketches$ = new Subject<EditSketchRequest>();
  private readonly pastedImages$ = new Subject<HTMLImageElement>();

  /** A picture was pasted into whichever editor has the focus. It is not in the text; its address ends with the page. */
  readonly pastedImage$ = this.pastedImages$.asObservable();

  /** For the page that shows the summary: it opens the sketch and takes the new drawing into the text. */
  readonly editSketch$ = this.sketches$.asObservable();

  /** The format at the caret may have changed, in any of the editors. */
  get buttonsRefresh$(): Observable<unknown> {
    return merge(this.refresh$, fromEvent(document, 'selectionchange')).pipe(
      throttleTime(REFRESH_INTERVAL, undefined, { leading: true, trailing: true }),
    );
  }

  getRichtextOptions(config: RichtextEditorConfig): RichtextOptions {
    const isFlashcard = config.type === RichtextEditorType.FLASHCARD;
    const refresh = () => this.refresh$.next();
    const elementIdKeeper = new ElementIdKeeper();
    let editor: RichtextEditor;
    const popupOf = createPopupMenu(
      (key) => this.translationService.get(key),
      (command, target) => {
        config.onCommandsBefore?.(command.command, command.parameter);
        this.runPopupCommand(editor, command, target);
      },
    );
    // A card's sketches are opened below its text
    const imageCommands = ImageCommands.filter(({ command }) => !isFlashcard || command !== 'customEditSketch');
    return {
      ...(isFlashcard ? FlashcardRichtextOptions : SummaryRichtextOptions),
      popup: { img: popupOf(imageCommands, 'of-image'), cells: popupOf(TableCommands, 'of-table') },
      language: this.kitLanguage(),
      placeholder: this.translationService.get(config.placeholderTranslationKey),
      events: {
        afterInit: (instance: RichtextEditor) => {
          editor = instance;
          config.onInitialized(instance);
        },
        focus: () => config.onFocus?.(),
        blur: () => config.onBlur?.(),
        change: refresh,
        beforeCommand: (command: string, _: unknown, parameter?: string) => {
          elementIdKeeper.remember(editor);
          if (!InnerCommand.test(command)) config.onCommandsBefore?.(command, parameter);
        },
        afterCommand: () => {
          elementIdKeeper.restore(editor);
          refresh();
        },
        beforePaste: (event: ClipboardEvent) => this.takePastedImages(event),
        processPaste: ({ clipboardData }: ClipboardEvent, content: string, types: string) => {
          const isHtml = types.includes('text/html');
          if (isHtml && !isFlashcard) return this.takeImagesOfHtml(sanitizeHtmlForEditor(content), config);
          const text = clipboardData?.getData('text/plain') || (isHtml ? '' : content);
          const isComplete = text && !(isHtml && hasRaisedText(content));
          // The kit's own way to plain text makes markup again of what was escaped, such as "a<b" in a formula
          return plainTextToHtml(isComplete ? text : readFormattedText(content));
        },
      },
    };
  }

  /** False keeps the kit from pasting anything itself. */
  private takePastedImages({ clipboardData }: ClipboardEvent): false | undefined {
    const images = [...(clipboardData?.files ?? [])].filter(({ type }) => type.startsWith('image/'));
    // Office programs add a picture of the text that was copied
    if (!images.length || clipboardData?.getData('text/plain')) return undefined;
    for (const image of images) {
      this.pastedImages$.next(Object.assign(new Image(), { src: URL.createObjectURL(image) }));
    }
    return false;
  }

  private takeImagesOfHtml(html: string, { hasImage = (id) => !!id }: RichtextEditorConfig): string {
    const template = document.createElement('template');
    template.innerHTML = html;
    // Its own were moved or copied
    const images = [...template.content.querySelectorAll('img')].filter(({ id }) => !hasImage(id));
    if (!images.length) return html;
    for (const image of images) image.remove();
    // Once the rest of the text is in its place
    setTimeout(() => images.forEach((image) => this.pastedImages$.next(image)));
    return template.innerHTML;
  }

  private runPopupCommand(editor: RichtextEditor, command: RichtextPopupCommand, target: HTMLElement): void {
    if (command.command === 'customEditSketch') return this.editSketch(target);
    command.run(editor, target);
    editor.setEditorValue();
    this.analyticsService.trackEvent({
      action: 'richtext_popup_tool_click',
      properties: { command: command.command, ...(command.parameter && { extraInfo: command.parameter }) },
    });
  }

  private editSketch(image: HTMLElement): void {
    const summaryImageId = Number(image.id);
    if (!(image instanceof HTMLImageElement)) return this.loggerService.warn('No image selected');
    if (!summaryImageId) return this.loggerService.warn('no image id found');
    this.zone.run(() => this.sketches$.next({ summaryImageId, selectedImage: image }));
  }

  private kitLanguage(): string {
    const language = this.translationService.currentLanguage;
    return language === 'pt' ? 'pt_pt' : language.replace('-', '_');
  }
}
