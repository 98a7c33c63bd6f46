/*
 * Joins the list of a studyset with the services that act on its cards. The list store holds what
 * is shown, and the selection store decides whether a tap on a card selects it or opens practice.
 * Menus and modals are awaited, and their results go back into one of the two stores or lead to
 * another page. The list store and the expanded cards are provided here, so they live and end with
 * this component, while the selection store comes from further up.
 */
import { ChangeDetectorRef, Component, ElementRef, computed, inject, input, signal, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { switchMap } from 'rxjs';
import { AuthStore } from '@/core/auth/auth.store';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TagsStoreFacade } from '@/data/store/tags/tags-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { AiCreationModalsService } from '@/features/quiz-ai/public/ai-creation-modals.service';
import { CreateEditMode } from '@/models/create-edit-mode';
import { Flashcard } from '@/models/flashcard';
import { FlashcardLocation } from '@/models/flashcard-filter-settings';
import { Studyset } from '@/models/studyset';
import { isOwnStudyset } from '@/models/studyset-predicates';
import { TagContentType } from '@/models/tag';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { ListEndComponent } from '@/ui/widgets/list-end/list-end.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { LongListComponent } from '@/ui/widgets/long-list/long-list.component';
import { LongListItemDirective } from '@/ui/widgets/long-list/long-list-item.directive';
import { FlashcardActionsService } from '../public/flashcard-actions/flashcard-actions.service';
import { FlashcardContextMenuSelection } from '../public/flashcard-actions/flashcard-context-menu-options';
import { FlashcardListItemComponent } from '../public/flashcard-content/flashcard-list-item.component';
import { FlashcardFilterModalService } from '../public/flashcard-filter-modal.service';
import { ExpandedFlashcards } from '../public/flashcard-preview/expanded-flashcards';
import { FlashcardListSelectionStore } from '../public/flashcard-selection/flashcard-list-selection.store';
import { TagInputModalService } from '../public/flashcard-tags/tag-input-modal.service';
import { FlashcardListActionsComponent } from './flashcard-list-actions.component';
import { FlashcardListStore } from './flashcard-list.store';

/** All flashcards of a studyset, to look through, search, change and select. */
@Component({
  selector: 'app-flashcard-list',
  imports: [
    FlashcardListActionsComponent,
    FlashcardListItemComponent,
    HideKeyboardOnSearchDirective,
    IonSearchbar,
    ListEndComponent,
    ListStateComponent,
    LongListComponent,
    LongListItemDirective,
    SpinnerComponent,
    TranslatePipe,
  ],
  providers: [ExpandedFlashcards, FlashcardListStore],
  templateUrl: './flashcard-list.component.html',
  styleUrl: './flashcard-list.component.css',
})
export class FlashcardListComponent {
  readonly studyset = input.required<Studyset>();

  protected readonly store = inject(FlashcardListStore);
  protected readonly selectionStore = inject(FlashcardListSelectionStore);
  private readonly aiCreationModalsService = inject(AiCreationModalsService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly authStore = inject(AuthStore);
  private readonly changeDetectorRef = inject(ChangeDetectorRef);
  private readonly flashcardActionsService = inject(FlashcardActionsService);
  private readonly flashcardFilterModalService = inject(FlashcardFilterModalService);
  private readonly loggerService = inject(LoggerService);
  private readonly navigationService = inject(NavigationService);
  private readonly tagInputModalService = inject(TagInputModalService);
  private readonly tagsStoreFacade = inject(TagsStoreFacade);
  /**
   * Read as an ElementRef, because focusing and scrolling need the native element and not the
   * Angular wrapper.
   */
  private readonly searchbar = viewChild.required<unknown, ElementRef<HTMLIonSearchbarElement>>(IonSearchbar, {
    read: ElementRef,
  });

  protected readonly isOwn = computed(() => isOwnStudyset(this.studyset()));
  protected readonly isSearchMode = signal(false);
  /**
   * Taken out on its own so that a new studyset object with the same id does not cause another
   * subscription to the tags below.
   */
  private readonly studysetId = computed(() => this.studyset().id);
  /**
   * Another id makes switchMap drop the tags of the studyset before. The initial value lets the
   * template and the modals read tags before the store has answered.
   */
  protected readonly tags = toSignal(
    toObservable(this.studysetId).pipe(switchMap((id) => this.tagsStoreFacade.tags(id, TagContentType.FLASHCARDS))),
    { initialValue: { allParentTags: [], studysetTags: [], untaggedItemsCount: 0 } },
  );
  /**
   * Undefined until the user store has emitted, which counts as not being a pupil when the filter
   * opens.
   */
  private readonly isPupil = toSignal(inject(UserStoreFacade).isPupil$);

  protected toggleSearch(): void {
    this.isSearchMode.update((isOpen) => !isOpen);
    // Folded it cannot have the focus, and later than the tap no keyboard would open
    this.changeDetectorRef.detectChanges();
    // Closing the search also empties its text. The list store notices this after its typing pause
    // and then applies the empty search, so the full list comes back without another call.
    if (!this.isSearchMode()) return this.store.searchText.set('');
    const searchbar = this.searchbar().nativeElement;
    void searchbar.setFocus();
    // Keyboard and study button leave little room for what is found
    searchbar.scrollIntoView({ behavior: 'smooth' });
  }

  /**
   * Hands the current settings to the modal and waits for new ones. The pupil flag goes in
   * reversed: a pupil is not shown university creators.
   */
  protected async openFilterModal(): Promise<void> {
    const { studysetTags, untaggedItemsCount } = this.tags();
    const settings = await this.flashcardFilterModalService.showModal({
      studyset: this.studyset(),
      showUniversityCreators: !this.isPupil(),
      location: FlashcardLocation.LIST,
      initialFilterSettings: this.store.filterSettings(),
      studysetTags,
      untaggedItemsCount,
    });
    // Without settings from the modal the list stays as it is, and nothing is loaded again.
    if (settings) this.store.changeSettings(settings);
  }

  /**
   * Both branches act at once and return the name of what they did, which is then tracked. A tap
   * in edit mode on a card by somebody else is tracked with an empty action.
   */
  protected onFlashcardClicked(flashcard: Flashcard): void {
    const action = this.selectionStore.isEditMode() ? this.select(flashcard) : this.practise(flashcard);
    this.analyticsService.trackEvent({ action: 'flashcard_list_item_clicked', properties: { action } });
  }

  protected async onMoreClicked(flashcard: Flashcard): Promise<void> {
    // Studyset and tags are read before the first await, so menu and action work with the same
    // values even if the inputs change while the menu is open.
    const studyset = this.studyset();
    const { allParentTags } = this.tags();
    try {
      const selection = await this.flashcardActionsService.showContextMenu(flashcard, studyset, FlashcardLocation.LIST);
      const options = { allParentTags };
      const done = await this.flashcardActionsService.handleContextMenuAction(studyset, flashcard, selection, options);
      // A moved card is the business of the selection store, and a deleted one may leave the list
      // too short. After other selections a result means that there is a card to edit, and its id,
      // not that of the tapped card, leads to the edit page.
      if (done?.selection === FlashcardContextMenuSelection.MOVE) this.selectionStore.onMoved();
      else if (done?.selection === FlashcardContextMenuSelection.DELETE) this.fillUp();
      else if (done?.result) void this.navigationService.navigateToEditFlashcard(studyset.id, done.result.id);
    } catch (error) {
      // Covers the menu as well as the action. Whatever they throw ends here in the debug log.
      this.loggerService.debug(error);
    }
  }

  protected onAddTagClicked(flashcard: Flashcard): void {
    // The modal gets the parent tags as they are at the moment of the tap.
    const { allParentTags } = this.tags();
    void this.tagInputModalService.showModal(this.studyset(), flashcard, allParentTags, CreateEditMode.EDIT);
  }

  protected openCreateFlashcardDialog(): void {
    void this.aiCreationModalsService.openCreationModeModal(this.studyset(), 'studyset_flashcards');
  }

  private practise({ id: flashcardId }: Flashcard): string {
    const trackingSource = 'studyset_flashcards_list';
    // The card's id goes along, so that practice knows which card was tapped. The navigation is
    // not awaited, because the caller needs the returned name at once for tracking.
    void this.navigationService.navigateToLearnFlashcards(this.studyset().id, { flashcardId, trackingSource });
    return 'open';
  }

  /** Only what the user has written. */
  private select(flashcard: Flashcard): string {
    // Cards by others leave the selection untouched, and the empty string tells the caller that
    // nothing was done.
    if (flashcard.creator !== this.authStore.userId) return '';
    this.selectionStore.updateFlashcardSelection(flashcard);
    return 'select';
  }

  /** With nothing left to scroll, nobody would ask for more. */
  private fillUp(): void {
    // Ids [7] or [] fetch page 1 again, while [7, 8] fetches nothing. A single id already counts
    // as too few.
    if (this.store.flashcardIds().length <= 1) this.store.loadFirstPage();
  }
}
