/*
 * Shows a searchable list of languages and hands the chosen ones back when the user applies them.
 * Taps change a local list of codes, and the order of the rows and the state of the dialog are
 * derived from it. The typed text takes a separate path: it is debounced, then narrows the rows
 * and is tracked. Nothing leaves the component before the close event, so going back drops the
 * changes.
 */
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounce, of, timer } from 'rxjs';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { haveSameElements, sortPredicateFirst } from '@/core/util/lists';
import { StudysetLanguage, StudysetLanguagesService } from '@/data/api/studysets/studyset-languages.service';
import { AnalyticsService } from '@/session/analytics.service';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterOptionComponent } from '@/ui/widgets/filter-dialog/filter-option.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';

/** In milliseconds. */
const TYPING_PAUSE = 500;

/** Lets the user choose the languages of the results. At least one is left. */
@Component({
  selector: 'app-language-selection',
  imports: [
    ButtonComponent,
    FilterDialogPresentationComponent,
    FilterOptionComponent,
    HideKeyboardOnSearchDirective,
    IonSearchbar,
    ListStateComponent,
    LocalizedPropertyPipe,
    TranslatePipe,
  ],
  templateUrl: './language-selection.component.html',
  styleUrl: './language-selection.component.css',
})
export class LanguageSelectionComponent {
  readonly selectedLanguages = input<readonly StudysetLanguage[]>([]);
  /** The chosen ones, or nothing when the user goes back. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- as in the dialog around it
  readonly close = output<readonly StudysetLanguage[] | undefined>();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly studysetLanguagesService = inject(StudysetLanguagesService);
  private readonly translationService = inject(TranslationService);

  protected readonly text = signal('');
  /**
   * Typed text counts after a pause of 500 ms, while cleared text passes at once. Typing "de" and
   * then "deu" 200 ms later filters once, for "deu"; emptying the field brings the full list back
   * without a wait.
   */
  private readonly searchText = toSignal(
    toObservable(this.text).pipe(debounce((text) => (text ? timer(TYPING_PAUSE) : of(undefined)))),
    { initialValue: '' },
  );

  /**
   * Undefined until the service has delivered; the sorting below takes that as an empty list.
   */
  protected readonly languages = toSignal(this.studysetLanguagesService.allStudysetLanguages$);
  private readonly initialCodes = computed(() => this.selectedLanguages().map(({ value }) => value));
  /**
   * Starts with the codes handed in and can be written to by taps. A new input value resets it,
   * and unconfirmed taps are lost then.
   */
  protected readonly selectedCodes = linkedSignal(() => this.initialCodes());
  protected readonly isSelectionChanged = computed(() => !haveSameElements(this.selectedCodes(), this.initialCodes()));
  protected readonly showMinimumCountError = signal(false);

  /** Selected ones first, and among them those that the user writes in. */
  private readonly sortedLanguages = computed(() => {
    // Three orders are laid over each other, the weakest first: by name, then default languages to
    // the front, then selected ones to the front. Swapping the steps would let a default language
    // stand above a selected one.
    const languages = this.translationService.sortListByLocalizedProperty(
      this.languages() ?? [],
      LocalizedPropertyName.NAME,
    );
    // The result is not used here: this step counts through its change of the list itself.
    sortPredicateFirst(languages, ({ isDefaultLanguage }) => isDefaultLanguage);
    return sortPredicateFirst(languages, ({ value }) => this.selectedCodes().includes(value));
  });
  protected readonly resultSet = computed(() => {
    // Text of nothing but spaces becomes empty here, and as every string includes the empty one,
    // the full list stays.
    const searchText = this.searchText().trim().toLowerCase();
    return this.sortedLanguages().filter((language) =>
      this.translationService
        .getLocalizedProperty(language, LocalizedPropertyName.NAME)
        .toLowerCase()
        .includes(searchText),
    );
  });

  constructor() {
    this.fetchLanguages();
    // Both toObservable and takeUntilDestroyed without arguments need an injection context, so
    // this has to stay in the constructor. It listens to the debounced text, not to each key; the
    // empty start value is skipped.
    toObservable(this.searchText)
      .pipe(takeUntilDestroyed())
      .subscribe((value) => {
        if (value) this.track('search_filter_language_query', { value });
      });
  }

  protected fetchLanguages(): void {
    this.studysetLanguagesService.fetchIfMissing();
  }

  protected onSelectLanguage({ value }: StudysetLanguage): void {
    // With the codes [de, en], a tap on en leaves [de]. A further tap on de is refused: the error
    // shows, the codes stay and nothing is tracked. The next tap that is allowed takes the error
    // away again.
    const codes = this.selectedCodes();
    const isSelected = codes.includes(value);
    const isLast = isSelected && codes.length === 1;
    this.showMinimumCountError.set(isLast);
    if (isLast) return;
    // A new array is needed, as a signal compares by reference: a change within the old one would
    // not reach the sorting or the rows.
    this.selectedCodes.set(isSelected ? codes.filter((code) => code !== value) : [...codes, value]);
    this.track(isSelected ? 'search_filter_remove_language' : 'search_filter_add_language', { language: value });
  }

  protected apply(): void {
    // Turns the codes back into languages. It goes through the full list and not through
    // resultSet, so a selected language that the typed text hides is handed over too.
    this.close.emit(this.sortedLanguages().filter(({ value }) => this.selectedCodes().includes(value)));
  }

  private track(action: string, properties: Readonly<Record<string, string>>): void {
    this.analyticsService.trackEvent({ action, properties });
  }
}
