import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounce, of, timer } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TAG_ID_NO_TAGS, Tag } from '@/models/tag';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterOptionComponent } from '@/ui/widgets/filter-dialog/filter-option.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { TagColorPipe } from '@/ui/widgets/tag-color.pipe';
import { FlashcardTagsService } from '../public/flashcard-tags/flashcard-tags.service';

/** In milliseconds. */
const TYPING_PAUSE = 500;
/** Up to so many tags are found without a search. */
const MAX_TAGS_WITHOUT_SEARCH = 5;

/** Lets the user choose by which tags a list is filtered. */
@Component({
  selector: 'app-filter-tag-selection',
  imports: [
    ColoredChipComponent,
    FilterDialogPresentationComponent,
    FilterOptionComponent,
    HideKeyboardOnSearchDirective,
    IonSearchbar,
    TagColorPipe,
    TranslatePipe,
  ],
  templateUrl: './filter-tag-selection.component.html',
  styleUrl: './filter-tag-selection.component.css',
})
export class FilterTagSelectionComponent {
  readonly subjectTags = input<readonly Tag[]>([]);
  readonly filterTagIds = input<readonly number[]>();
  readonly untaggedItemsCount = input(0);
  /** The chosen ids, where none stands for all cards; nothing when the user closes the page. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- as in the dialog around it
  readonly close = output<readonly number[] | undefined>();

  private readonly flashcardTagsService = inject(FlashcardTagsService);

  protected readonly TAG_ID_NO_TAGS = TAG_ID_NO_TAGS;
  protected readonly text = signal('');
  private readonly searchText = toSignal(
    toObservable(this.text).pipe(debounce((text) => (text ? timer(TYPING_PAUSE) : of(undefined)))),
    { initialValue: '' },
  );
  protected readonly allTags = computed(() => this.flashcardTagsService.sortOwnFirst([...this.subjectTags()]));
  protected readonly shownTags = computed(() => {
    const searchText = this.searchText().toLowerCase();
    return this.allTags().filter(({ name }) => name.toLowerCase().includes(searchText));
  });
  protected readonly isSearchShown = computed(() => this.allTags().length > MAX_TAGS_WITHOUT_SEARCH);
  protected readonly chosenIds = linkedSignal(() => this.filterTagIds());

  protected toggle(id: number): void {
    this.chosenIds.update((ids = []) => (ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]));
  }
}
