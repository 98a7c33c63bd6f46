import { Injectable, inject } from '@angular/core';
import { Observable, Subject, fromEvent, merge, throttleTime } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { sanitizeHtmlForEditor } from '@/ui/rich-text/sanitize-html';
import { RichtextEditorType } from '../editor.types';
import { Jodit } from './jodit-kit';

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
}

/** In milliseconds. */
const REFRESH_INTERVAL = 500;
/** Keys that the kit handles itself, and what they do. */
const TypingCommand = /^(enter|delete|selectall|(delete|backspace)(word|sentence)?button)$/;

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
  enableDragAndDropFileToEditor: false,
  wrapNodes: {
    // Only formatted text gets a block around it; whatever else stands alone in a text stays as it is
    exclude: Object.assign(new Set(), { has: (tag: string) => !TextFormat.test(tag) }),
    emptyBlockAfterInit: true,
  },
} as RichtextOptions;

export const FlashcardRichtextOptions: RichtextOptions = {
  ...SharedOptions,
  enter: 'div',
  defaultActionOnPaste: 'insert_only_text',
  disablePlugins: ['justify', 'selectCells', 'table'],
};

export const SummaryRichtextOptions: RichtextOptions = {
  ...SharedOptions,
  enter: 'p',
  defaultActionOnPaste: 'insert_as_html',
};

/** Sets the editor kit up, in the same way for every editor of the app. */
@Injectable({ providedIn: 'root' })
export class RichtextEditorService {
  private readonly translationService = inject(TranslationService);

  private readonly refresh$ = new Subject<void>();
  private readonly pastedImages$ = new Subject<HTMLImageElement>();

  /** A picture was pasted into whichever editor has the focus. It is not in the text; its address ends with the page. */
  readonly pastedImage$ = this.pastedImages$.asObservable();

  /** The format at the caret may have changed, in any of the editors. */
  get buttonsRefresh$(): Observable<unknown> {
    return merge(this.refresh$, fromEvent(document, 'selectionchange')).pipe(
      throttleTime(REFRESH_INTERVAL, undefined, { leading: true, trailing: true }),
    );
  }

  getRichtextOptions(config: RichtextEditorConfig): RichtextOptions {
    const refresh = () => this.refresh$.next();
    return {
      ...(config.type === RichtextEditorType.FLASHCARD ? FlashcardRichtextOptions : SummaryRichtextOptions),
      language: this.kitLanguage(),
      placeholder: this.translationService.get(config.placeholderTranslationKey),
      events: {
        afterInit: config.onInitialized,
        focus: () => config.onFocus?.(),
        blur: () => config.onBlur?.(),
        change: refresh,
        beforeCommand: (command: string, _: unknown, parameter?: string) => {
          if (!TypingCommand.test(command)) config.onCommandsBefore?.(command, parameter);
        },
        afterCommand: refresh,
        beforePaste: (event: ClipboardEvent) => this.takePastedImages(event),
        processPaste: (_: Event, html: string) => sanitizeHtmlForEditor(html),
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

  private kitLanguage(): string {
    const language = this.translationService.currentLanguage;
    return language === 'pt' ? 'pt_pt' : language.replace('-', '_');
  }
}
