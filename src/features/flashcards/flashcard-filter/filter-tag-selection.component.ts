import {
  Component,
  DestroyRef,
  OnInit,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { debounce, of, take, timer } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TagsProxyService } from '@/data/api/tags/tags-proxy.service';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { Studyset } from '@/models/studyset';
import { TAG_ID_NO_TAGS, Tag, TagContentType } from '@/models/tag';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { ColoredChipComponent } from '@/ui/kit/colored-chip/colored-chip.component';
import { FilterDialogPresentationComponent } from '@/ui/widgets/filter-dialog/filter-dialog-presentation.component';
import { FilterOptionComponent } from '@/ui/widgets/filter-dialog/filter-option.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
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
    ListStateComponent,
    TagColorPipe,
    TranslatePipe,
  ],
  templateUrl: './filter-tag-selection.component.html',
  styleUrl: './filter-tag-selection.component.css',
})
export class FilterTagSelectionComponent implements OnInit {
  readonly studyset = input.required<Studyset>();
  readonly subjectTags = model<readonly Tag[]>([]);
  readonly filterTagIds = input<readonly number[]>();
  readonly untaggedItemsCount = input(0);
  /** The chosen ids, where none stands for all cards; nothing when the user closes the page. */
  // eslint-disable-next-line @angular-eslint/no-output-native -- as in the dialog around it
  readonly close = output<readonly number[] | undefined>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly flashcardTagsService = inject(FlashcardTagsService);
  private readonly tagsProxyService = inject(TagsProxyService);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);

  protected readonly TAG_ID_NO_TAGS = TAG_ID_NO_TAGS;
  protected readonly isLoading = signal(false);
  protected readonly hasFailed = signal(false);
  protected readonly text = signal('');
  private readonly searchText = toSignal(
    toObservable(this.text).pipe(debounce((text) => (text ? timer(TYPING_PAUSE) : of(undefined)))),
    { initialValue: '' },
  );
  protected readonly allTags = computed(() => this.flashcardTagsService.sortOwnFirst([...this.subjectTags()]));
  protected readonly shownTags = computed(() => {
    const searchText = this.searchText().trim().toLowerCase();
    return this.allTags().filter(({ name }) => name.toLowerCase().includes(searchText));
  });
  protected readonly isSearchShown = computed(() => this.allTags().length > MAX_TAGS_WITHOUT_SEARCH);
  protected readonly chosenIds = linkedSignal(() => this.filterTagIds());

  ngOnInit(): void {
    // They come with the cards, and may have failed to
    this.tagsStoreFacade
      .tagsLoaded(this.studyset().id, TagContentType.FLASHCARDS)
      .pipe(take(1))
      .subscribe((areLoaded) => areLoaded || this.subjectTags().length || this.load());
  }

  protected load(): void {
    this.isLoading.set(true);
    this.tagsProxyService
      .getTags(this.studyset(), TagContentType.FLASHCARDS)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (tags) => {
          this.isLoading.set(false);
          this.hasFailed.set(false);
          this.tagsStoreFacade.setTags(this.studyset().id, tags, TagContentType.FLASHCARDS);
          this.subjectTags.set(tags.studysetTags);
        },
        error: () => {
          this.isLoading.set(false);
          this.hasFailed.set(true);
        },
      });
  }

  protected toggle(id: number): void {
    this.chosenIds.update((ids = []) => (ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]));
  }
}
