/*
 * Keeps two lists, of information and of actions, that other code can add to and remove from while
 * the app runs. Both go through the same private `add` and `remove`, which tell entries apart by a
 * title and publish a new array on each change. Actions can also be run by label through a
 * function on `window`. Whether the panel is minimized is kept in local storage, apart from the
 * lists.
 */
import { Injectable, NgZone, inject, signal } from '@angular/core';
import { BehaviorSubject, Observable } from 'rxjs';
import { EnvironmentBase } from '@/core/config/environment.base';
import { LoggerService } from '@/core/errors/logger.service';

export interface DevtoolsInformation {
  readonly header: string;
  readonly data$: Observable<readonly { readonly label: string; readonly content: string }[]>;
}

export interface DevtoolsAction {
  readonly label: string;
  readonly action: () => unknown;
}

export const DevtoolsInfoHeader = { TARGET_MARKET: 'Target Market Info' } as const;

export const DevtoolsActionLabel = {
  CLEAR_SEARCH: 'Clear Search',
  REFETCH_USER: 'Refetch User',
  TRIGGER_WHATS_NEW: 'Trigger Whats New Dialog',
  ASK_CHAT_GPT: 'Ask ChatGPT a test question',
  SET_PROMPT_DEFAULTS: 'Set ChatGPT Prompt Defaults',
  SHOW_PRACTICE_RESULT: 'Show practice result screen',
  TOGGLE_TARGET_MARKET: 'Toggle target market',
  SET_AD_DURATION: 'Set ad duration',
} as const;

const MINIMIZED_KEY = 'devtools_minimized';

/** What parts of the app offer to developers and testers. Without the developer tools nothing can be registered. */
@Injectable({ providedIn: 'root' })
export class DevtoolsService {
  private readonly loggerService = inject(LoggerService);
  private readonly zone = inject(NgZone);
  /**
   * Only a stored "false" opens the panel: with nothing stored, `getItem` gives null and it starts
   * minimized.
   */
  private readonly minimized = signal(localStorage.getItem(MINIMIZED_KEY) !== 'false');

  readonly areDevtoolsAllowed = inject(EnvironmentBase).devtoolsEnabled;
  readonly isMinimized = this.minimized.asReadonly();
  readonly additionalInformation$ = new BehaviorSubject<readonly DevtoolsInformation[]>([]);
  readonly additionalActions$ = new BehaviorSubject<readonly DevtoolsAction[]>([]);

  constructor() {
    // For test automation, which runs actions without opening the panel
    Object.assign(window, {
      DevtoolsActionLabel,
      // The arrow function keeps `this` bound to the service when a script calls it from `window`.
      executeDevtoolsAction: (label: string) => this.executeDevtoolsAction(label),
    });
  }

  registerAdditionalInformation(information: DevtoolsInformation): void {
    this.add(this.additionalInformation$, information, titleOfInformation);
  }
  unregisterAdditionalInformation(header: string): void {
    // The header alone is enough to rebuild the title under which the entry was added.
    this.remove(this.additionalInformation$, titleOfInformation({ header }), titleOfInformation);
  }
  registerAdditionalAction(action: DevtoolsAction): void {
    this.add(this.additionalActions$, action, titleOfAction);
  }
  unregisterAdditionalAction(label: string): void {
    this.remove(this.additionalActions$, titleOfAction({ label }), titleOfAction);
  }

  toggleIsMinimized(): void {
    this.minimized.update((isMinimized) => !isMinimized);
    localStorage.setItem(MINIMIZED_KEY, String(this.minimized()));
  }

  private executeDevtoolsAction(label: string): void {
    // A call from outside may not be in Angular's zone; running the action inside it lets change
    // detection notice what it changes. An unknown label is passed over silently.
    this.zone.run(() => this.additionalActions$.value.find((action) => action.label === label)?.action());
  }

  /**
   * The first entry with a title wins: a second one is dropped with a warning, so whoever wants to
   * replace an entry must unregister the old one first.
   */
  private add<Entry>(entries$: Entries<Entry>, entry: Entry, titleOf: (entry: Entry) => string): void {
    // Returns without a warning, so callers need not ask first whether the tools are allowed.
    if (!this.areDevtoolsAllowed) return;
    const title = titleOf(entry);
    if (entries$.value.some((known) => titleOf(known) === title))
      this.loggerService.warn(`${title} already registered.`);
    else entries$.next([...entries$.value, entry]);
  }

  private remove<Entry>(entries$: Entries<Entry>, title: string, titleOf: (entry: Entry) => string): void {
    if (!this.areDevtoolsAllowed) return;
    // Filtering leaves the published array untouched. An unchanged length means that nothing
    // matched, and then subscribers get no new value.
    const remaining = entries$.value.filter((entry) => titleOf(entry) !== title);
    if (remaining.length === entries$.value.length) this.loggerService.warn(`${title} not registered.`);
    else entries$.next(remaining);
  }
}

type Entries<Entry> = BehaviorSubject<readonly Entry[]>;

/**
 * The title is both the key for comparing entries and the start of the warnings, so a change of
 * wording here changes the logged text as well.
 */
function titleOfInformation({ header }: Pick<DevtoolsInformation, 'header'>): string {
  return `Additional Information with header ${header}`;
}
function titleOfAction({ label }: Pick<DevtoolsAction, 'label'>): string {
  return `Additional Action with label ${label}`;
}
