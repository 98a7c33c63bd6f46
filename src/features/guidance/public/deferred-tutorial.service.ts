/*
 * Records which in-app actions the user has already done, so that a hint about them can be
 * skipped. The abstract class is the injection token and resolves to the one instance of the
 * concrete service. Entries are read from local storage once, when that instance is created; after
 * that the copy in memory answers every question and is written back whole whenever an action is
 * first completed. Reports that a hint could be shown, and requests to remove tooltips, only reach
 * the debug log.
 */
import { Injectable, forwardRef, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { SpacedRepetitionDeferredTutorialAction } from '@/models/spaced-repetition-deferred-tutorial-action';

/** What a hint would explain, until the user has found it alone. */
export const DeferredTutorialAction = {
  SHARE_DOCUMENT: 'share_document',
  RATE_SLIDES: 'rate_slides',
  CREATE_SUBJECT_SHARE: 'create_subject_share',
  EDIT_DOCUMENT: 'edit_document',
  OPEN_TYPE_ANSWER_TEXTAREA: 'open_text_answer_textarea',
  HIDE_FLASHCARD_CONTEXT_MENU: 'hide_flashcard_context_menu',
  SPACED_REPETITION_LEARN_MODE_RATING_BUTTON_EASY: 'spaced_repetition_learn_mode_rating_button_easy',
  SPACED_REPETITION_LEARN_MODE_RATING_BUTTON_GOOD: 'spaced_repetition_learn_mode_rating_button_good',
  SPACED_REPETITION_LEARN_MODE_FIRST_GOOD_PILL: 'spaced_repetition_learn_mode_first_good_pill',
  SPACED_REPETITION_REVIEW_MODE_RATING_BUTTON_GOOD: 'spaced_repetition_review_mode_rating_button_good',
  SPACED_REPETITION_REVIEW_MODE_FIRST_BAD_PILL: 'spaced_repetition_review_mode_first_bad_pill',
  CHOOSE_MAINTOPIC: 'choose_maintopic',
} as const;
/**
 * Shares its name with the constant above, so one import serves as both value and type. It also
 * admits the spaced repetition actions, which have no key in that constant.
 */
export type DeferredTutorialAction =
  (typeof DeferredTutorialAction)[keyof typeof DeferredTutorialAction] | SpacedRepetitionDeferredTutorialAction;

interface DeferredTutorialActionEntry {
  readonly name: DeferredTutorialAction;
  readonly sessionCount: number;
  readonly completed: boolean;
}
/**
 * An action without an entry counts as not completed.
 */
type Entries = Partial<Record<DeferredTutorialAction, DeferredTutorialActionEntry>>;

/** Hints on single controls that wait until the user could need them. None is shown yet. */
@Injectable({ providedIn: 'root', useExisting: forwardRef(() => DeferredTutorialService) })
export abstract class DeferredTutorialBaseService {
  /** Says that a hint on these could be shown now. */
  abstract onActionsExecutable(actions: readonly DeferredTutorialAction[]): void;
  abstract onActionExecuted(action: DeferredTutorialAction): void;
  abstract isActionCompleted(action: DeferredTutorialAction): boolean;
  abstract removeAllTooltips(): void;
}

/** Remembers on the device what the user has done already. */
@Injectable({ providedIn: 'root' })
export class DeferredTutorialService extends DeferredTutorialBaseService {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly loggerService = inject(LoggerService);
  /**
   * Nothing stored yet gives an empty record, so lookups need no null check of the record itself.
   */
  private entries =
    this.browserStorageService.getItemLocalStorage<Entries>(AppStorageKey.DEFERRED_TUTORIAL_ACTIONS) ?? {};

  onActionsExecutable(actions: readonly DeferredTutorialAction[]): void {
    this.loggerService.debug('onActionsExecutable', actions);
  }

  onActionExecuted(name: DeferredTutorialAction): void {
    // A repeated action ends here, so storage is written only on the first completion.
    if (this.isActionCompleted(name)) return;
    this.loggerService.debug(`actionCompleted => ${name}`);
    // The order of the spreads matters: a stored entry overrides the default count, and
    // `completed` comes last so that a stored false cannot win. An entry with sessionCount 3 and
    // completed false keeps 3 and becomes true; without an entry the count is 1.
    this.entries = { ...this.entries, [name]: { name, sessionCount: 1, ...this.entries[name], completed: true } };
    this.browserStorageService.setItemLocalStorage(AppStorageKey.DEFERRED_TUTORIAL_ACTIONS, this.entries);
  }

  isActionCompleted(action: DeferredTutorialAction): boolean {
    const isCompleted = !!this.entries[action]?.completed;
    this.loggerService.debug(`isActionCompleted: ${action} =>`, isCompleted);
    return isCompleted;
  }

  removeAllTooltips(): void {
    this.loggerService.debug('removeAllTooltips');
  }
}
