import { inject, signal } from '@angular/core';
import { Observable, take } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { isRefused } from '@/core/http/is-refused';
import { htmlToText } from '@/core/util/html';
import { firstValueOrNull } from '@/core/util/stream-operators';
import { SummaryService } from '@/data/api/summaries/summary.service';
import { SummariesStoreFacade } from '@/data/store/summaries/summaries-store.facade';
import { Summary, SummaryElement, SummaryUpdateBuilder, normalizeElementText } from '@/models/summary';
import { mergeElements } from './merge-texts';
import { diffSummaryElements, joinElements, toShownSummary, toStoredDiffs } from './summary-elements';

/** The open editor of a note. */
export interface SummaryTextEditor {
  read(): string;
  /** Changes only what differs, so that the caret stays where it is. */
  show(html: string): void;
}

/** What outlives the app. */
export interface UnsavedSummary {
  readonly studysetId: number;
  readonly summaryId: number;
  /** Texts that the server may hold: what it has told last, and what was sent since without an answer. */
  readonly versions: readonly (readonly SummaryElement[])[];
  /** The whole text as it was left in the editor. */
  readonly html?: string;
  readonly name?: string;
}

/** In milliseconds. */
const QUIET_TIME = 500;
const KEEP_INTERVAL = 500;
/** From a save until the server is asked whether it has the text. */
const CHECK_DELAY = 10_000;
/** From a failure until the next attempt. A new connection, or more text, comes first. */
const PAUSE = 60_000;
/** Nobody waits longer than that before the page can be left. */
const PATIENCE = 5000;

const hasTexts = (shown: readonly SummaryElement[], stored: readonly SummaryElement[]) =>
  shown.length === stored.length &&
  shown.every(({ id, text }, i) => id === stored[i]!.id && normalizeElementText(text) === stored[i]!.text);
const areSame = (some: readonly SummaryElement[], others: readonly SummaryElement[]) =>
  some === others ||
  hasTexts(
    some,
    others.map(({ id, text }) => ({ id, text: normalizeElementText(text) })),
  );

/**
 * Brings what is written in one note to the server, also after its page has gone. Texts that somebody else has saved
 * meanwhile are joined with it. Needs an injection context.
 */
export class SummarySaver {
  private readonly loggerService = inject(LoggerService);
  private readonly summariesStoreFacade = inject(SummariesStoreFacade);
  private readonly summaryService = inject(SummaryService);

  /** Something waits or is on its way. */
  readonly hasPendingUpdate = signal(false);
  /** It takes so long that nobody should wait for it. */
  readonly isSlow = signal(false);
  readonly hasError = signal(false);
  /** The note as it stands here, saved or not. */
  readonly summary = signal<Summary | undefined>(undefined);

  /** Whether anything was written here since the app was started. */
  hasUserEditedSummary: boolean;
  private unsaved: UnsavedSummary;
  private editor?: SummaryTextEditor;
  private hasUnreadChange = false;
  /**
   * The server has taken the text. Another device may have been saving its own at the same time, without this one: it is
   * kept until the server was asked once more.
   */
  private isSaved = false;
  private running = Promise.resolve();
  private next?: Promise<void>;
  private quietTimer?: ReturnType<typeof setTimeout>;
  private keepTimer?: ReturnType<typeof setTimeout>;
  private laterTimer?: ReturnType<typeof setTimeout>;
  private hasEnded = false;

  constructor(
    unsaved: UnsavedSummary,
    private readonly keep: () => void,
  ) {
    this.unsaved = unsaved;
    this.hasUserEditedSummary = unsaved.html !== undefined;
  }

  get studysetId(): number {
    return this.unsaved.studysetId;
  }
  get summaryId(): number {
    return this.unsaved.summaryId;
  }

  /** Nothing when the server has it all. */
  getUnsaved(): UnsavedSummary | undefined {
    const html = this.isSaved ? undefined : this.unsaved.html;
    return html === undefined && this.unsaved.name === undefined ? undefined : { ...this.unsaved, html };
  }

  /** Asks for the note, and joins with it what the server does not have yet. */
  async load(): Promise<Summary> {
    // Also where the text is the same: addresses of pictures last for a limited time
    const summary = toShownSummary(await this.getSummary());
    const html = this.takeOver(summary);
    if (this.unsaved.versions.length < 2) this.change({ versions: [summary.summaryElements] });
    const shown = { ...withText(summary, html), name: this.unsaved.name ?? summary.name };
    this.summary.set(shown);
    this.editor?.show(joinElements(shown));
    if (this.getUnsaved()) void this.save();
    return shown;
  }

  /** For whoever reads the note after it was written in. */
  settle(): Summary | undefined {
    const html = this.read();
    this.summary.update((summary) => summary && withText(summary, html));
    return this.summary();
  }

  /** For the page that is on screen; one below it may show the same note. */
  attach(editor: SummaryTextEditor): void {
    const summary = this.settle();
    this.editor = editor;
    if (summary) editor.show(joinElements(summary));
  }
  detach(editor: SummaryTextEditor): void {
    if (this.editor !== editor) return;
    this.settle();
    this.editor = undefined;
  }

  /** For each change in the editor. The text is read when the user pauses, or types on for a while. */
  onEdit(): void {
    this.hasUserEditedSummary = this.hasUnreadChange = true;
    if (!this.hasPendingUpdate()) this.hasPendingUpdate.set(true);
    clearTimeout(this.quietTimer);
    this.quietTimer = setTimeout(() => void this.save(), QUIET_TIME);
    this.keepTimer ??= setTimeout(() => this.read(), KEEP_INTERVAL);
  }

  /** Shows at once in every list; `save` sends it. */
  rename(name: string): void {
    this.change({ name });
    this.summary.update((summary) => summary && { ...summary, name });
    this.updateCard({ name });
  }

  /** For the note of a user who has logged out: what is kept waits for the next login. */
  end(): void {
    this.hasEnded = true;
    for (const timer of [this.quietTimer, this.keepTimer, this.laterTimer]) clearTimeout(timer);
  }

  /** Also what an earlier try has left. */
  async save(): Promise<void> {
    clearTimeout(this.quietTimer);
    this.quietTimer = undefined;
    this.read();
    const unsaved = this.getUnsaved();
    this.hasPendingUpdate.set(unsaved?.html !== undefined);
    if (unsaved) await this.sendNext();
  }

  /** One after the other: the last text has to arrive last. */
  private sendNext(): Promise<void> {
    clearTimeout(this.laterTimer);
    if (this.hasEnded) return this.running;
    return (this.next ??= this.running.then(() => {
      this.next = undefined;
      return (this.running = this.send());
    }));
  }
  private sendLater(delay: number): void {
    clearTimeout(this.laterTimer);
    this.laterTimer = setTimeout(() => void this.sendNext(), delay);
  }

  /** The text as it stands in the editor now, unless the server has it. */
  private read(): string | undefined {
    clearTimeout(this.keepTimer);
    this.keepTimer = undefined;
    if (!this.editor || !this.hasUnreadChange) return this.unsaved.html;
    this.hasUnreadChange = false;
    const html = this.editor.read();
    this.isSaved = false;
    this.change({ html });
    return html;
  }

  private async send(): Promise<void> {
    const patience = setTimeout(() => this.isSlow.set(true), PATIENCE);
    try {
      await this.sendText();
      await this.sendName();
      this.hasError.set(false);
    } catch (error) {
      this.loggerService.warn('The note could not be saved:', error);
      this.hasError.set(!!this.getUnsaved());
      this.sendLater(PAUSE);
      // Deleted meanwhile, and nobody has it open
      if (isRefused(error) && !this.editor) this.change({ html: undefined, name: undefined });
    }
    clearTimeout(patience);
    this.isSlow.set(false);
    this.hasPendingUpdate.set(!!this.quietTimer || !!this.next);
  }

  private async sendText(): Promise<void> {
    if (this.read() === undefined) return;
    const { studysetId, summaryId } = this;
    const answer = await this.getSummary();
    // A long text takes its time, and is mostly the one that was sent from here
    const known = this.unsaved.versions.find((version) => hasTexts(version, answer.summaryElements));
    const summary = known ? { ...answer, summaryElements: known } : toShownSummary(answer);
    const html = this.takeOver(summary) ?? '';
    const diffs = diffSummaryElements(summary.summaryElements, html);
    const elements = diffs.map(({ summaryElement }) => summaryElement);
    const hasArrived = areSame(elements, summary.summaryElements);
    if (!hasArrived) {
      this.change({ versions: [summary.summaryElements, elements] });
      const summaryElementDiffs = toStoredDiffs(diffs);
      await answerOf(this.summaryService.bulkUpdateSummaryElements({ studysetId, summaryId, summaryElementDiffs }));
      this.sendLater(CHECK_DELAY);
    }
    // Otherwise there is more by now
    if (this.unsaved.html === html) {
      this.isSaved = true;
      this.change(hasArrived ? { versions: [elements], html: undefined } : {});
      this.summary.update((shown) => shown && { ...summary, name: shown.name, summaryElements: elements });
    }
    this.updateCard({ preview: toPreview(html), updated: new Date().toISOString() });
  }

  private async sendName(): Promise<void> {
    const { studysetId, summaryId } = this;
    const { name } = this.unsaved;
    if (!name) return;
    const builder = new SummaryUpdateBuilder({ id: summaryId } as Summary).name(name);
    await answerOf(this.summaryService.updateSummary(studysetId, builder));
    if (this.unsaved.name === name) this.change({ name: undefined });
  }

  /** Joins what somebody else has saved with the text here, and gives the result. */
  private takeOver({ summaryElements, ...theirs }: Summary): string | undefined {
    const html = this.read();
    const { versions } = this.unsaved;
    if (html === undefined || versions.some((version) => areSame(version, summaryElements))) return html;
    const mine = diffSummaryElements(summaryElements, html).map(({ summaryElement }) => summaryElement);
    const merged = mergeElements(versions, mine, summaryElements);
    const mergedHtml = joinElements(toShownSummary({ ...theirs, summaryElements: merged }));
    this.editor?.show(mergedHtml);
    this.isSaved = areSame(merged, summaryElements);
    this.change({ html: mergedHtml });
    return mergedHtml;
  }

  private getSummary(): Promise<Summary> {
    return answerOf(this.summaryService.getSummary(this.studysetId, this.summaryId));
  }

  private updateCard(change: Partial<Summary>): void {
    const { studysetId, summaryId } = this;
    this.summariesStoreFacade
      .summaryById(summaryId)
      .pipe(take(1))
      .subscribe((summary) => this.summariesStoreFacade.setSummary(studysetId, { ...summary, ...change }))
      // It is there, or no list shows it
      .unsubscribe();
  }

  private change(change: Partial<UnsavedSummary>): void {
    this.unsaved = { ...this.unsaved, ...change };
    this.keep();
  }
}

/** The server makes the same from the first words. */
function toPreview(html: string): string {
  const start = html.slice(0, 5000).replace(/<\/(div|h\d|li|p|td|th)>/g, '$& ');
  return htmlToText(start).trim().slice(0, 200);
}

function withText(summary: Summary, html: string | undefined): Summary {
  if (html === undefined || !summary.summaryElements.length) return summary;
  const summaryElements = diffSummaryElements(summary.summaryElements, html).map((diff) => diff.summaryElement);
  return { ...summary, summaryElements };
}

/** Requests end without one when they were held back in a maintenance, or for a user who has logged out. */
async function answerOf<Answer>(request$: Observable<Answer>): Promise<Answer> {
  const answer = await firstValueOrNull(request$);
  if (answer === null) throw new Error('The request was held back');
  return answer;
}
