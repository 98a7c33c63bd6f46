/*
 * Lets the user choose subjects and, in a separate edit mode, change which subjects count as their
 * own. A choice goes through select into the store, whose stream updates the highlighted ids and
 * passes the selection on to the delegate at once. Edits instead gather in `editedIds` and reach
 * the user's account when they are saved. Both lists on display are computed from the stored
 * subjects, the user's ids with any edits, and the search text, so they follow each of these
 * without further calls.
 */
import { Component, OnInit, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { DestroyRef } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { first, switchMap } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { LocalizedPropertyName } from '@/core/i18n/localized-property';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { haveSameElements } from '@/core/util/lists';
import { UserService } from '@/data/api/user/user.service';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { Maintopic } from '@/models/maintopic';
import { ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC } from '@/models/pseudo-maintopics';
import { UserUpdateBuilder } from '@/models/user-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { MaintopicDropdownData, MaintopicDropdownRef } from '../../public/maintopic-dropdown.service';
import { MaintopicSelectionItemComponent } from '../maintopic-selection-item/maintopic-selection-item.component';
import { MaintopicDropdownStore } from './maintopic-dropdown.store';

/** The list behind `app-maintopic-dropdown`. Open it with MaintopicDropdownService. */
@Component({
  selector: 'app-maintopic-popup',
  imports: [
    HideKeyboardOnSearchDirective,
    IconButtonComponent,
    IonContent,
    IonHeader,
    IonSearchbar,
    IonTitle,
    IonToolbar,
    LinkButtonComponent,
    MaintopicSelectionItemComponent,
    TranslatePipe,
  ],
  providers: [MaintopicDropdownStore],
  templateUrl: './maintopic-popup.component.html',
  styleUrl: '../maintopic-selection-modal/maintopic-selection-modal.component.css',
})
export class MaintopicPopupComponent implements OnInit {
  readonly maintopicDropdownData = input.required<MaintopicDropdownData>();
  /**
   * Used to close the list after a single choice.
   */
  readonly maintopicDropdownRef = input.required<MaintopicDropdownRef>();

  private readonly maintopicDropdownStore = inject(MaintopicDropdownStore);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly userStoreFacade = inject(UserStoreFacade);
  private readonly userService = inject(UserService);
  private readonly translationService = inject(TranslationService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly destroyRef = inject(DestroyRef);

  /**
   * Serves both as the entries on offer and as the test for which choices replace all others.
   */
  protected readonly customMaintopics = [ALL_SUBJECTS_MAINTOPIC, MY_SUBJECTS_MAINTOPIC];
  /**
   * A copy of the store's selection as a set of ids, written by the subscription in ngOnInit and
   * nowhere else.
   */
  protected readonly selectedMaintopicIds = signal<ReadonlySet<number>>(new Set());
  protected readonly searchText = signal('');
  protected readonly isInEditMode = signal(false);

  private readonly maintopics = toSignal(this.maintopicsStoreFacade.allMaintopics$, { initialValue: [] });
  private readonly user = toSignal(this.userStoreFacade.userUnfiltered$);
  /** What the user has made of their own subjects here; undefined before the first change. */
  private readonly editedIds = signal<readonly number[] | undefined>(undefined);
  /**
   * Records that an item was tapped, not that the result differs: adding a subject and removing it
   * again still leads to a save.
   */
  private readonly isChanged = signal(false);

  /**
   * The edits take precedence while they differ from the stored ids, so an unsaved change is
   * visible at once: with [3, 5] stored and 5 removed, the result is [3]. Until the user has been
   * loaded, the stored ids count as none.
   */
  private readonly ownIds = computed(() => {
    const storedIds = this.user()?.maintopicIds ?? [];
    const editedIds = this.editedIds();
    return editedIds?.length && !haveSameElements(editedIds, storedIds) ? editedIds : storedIds;
  });
  /**
   * Keeps the order of the store, while the other subjects are sorted by their translated name. A
   * subject is in one list or the other, never in both, as the two filters are opposites.
   */
  protected readonly userMaintopics = computed(() =>
    this.search(this.maintopics().filter(({ id }) => this.ownIds().includes(id))),
  );
  protected readonly otherMaintopics = computed(() =>
    this.translationService.sortListByLocalizedProperty(
      this.search(this.maintopics().filter(({ id }) => !this.ownIds().includes(id))),
      LocalizedPropertyName.NAME,
    ),
  );

  /**
   * The inputs are required and cannot be read in the constructor yet. The store gets its
   * selection before the subscription starts; the other way round, the delegate would first
   * receive the default "all subjects" and lose the caller's selection.
   */
  ngOnInit(): void {
    const { selectedMaintopics, delegate } = this.maintopicDropdownData();
    this.maintopicDropdownStore.setSelectedMaintopics(selectedMaintopics);
    this.maintopicDropdownStore.selectedMaintopics$
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((maintopics) => {
        // Runs on opening as well, so the delegate is handed its own initial selection once.
        this.selectedMaintopicIds.set(new Set(maintopics.map(({ id }) => id)));
        delegate.setSelectedMaintopics(maintopics);
      });
  }

  protected select(maintopic: Maintopic): void {
    // In single mode a tap replaces the selection and closes the list. With several allowed, the
    // check for "all subjects" and "my subjects" comes before the toggle, so tapping one that is
    // already selected keeps it. Others toggle: with 4 and 7 selected, a tap on 7 leaves 4, and a
    // tap on 9 adds it.
    if (!this.maintopicDropdownData().allowMultiple) {
      this.maintopicDropdownStore.setSelectedMaintopics([maintopic]);
      this.maintopicDropdownRef().close();
    } else if (this.isCustomMaintopic(maintopic.id)) this.maintopicDropdownStore.setSelectedMaintopics([maintopic]);
    else if (this.selectedMaintopicIds().has(maintopic.id)) this.maintopicDropdownStore.removeMaintopic(maintopic);
    else this.maintopicDropdownStore.appendSelectedMaintopics([maintopic]);
  }

  /** Who has no subjects of their own, or sees none, cannot choose them. */
  protected isItemDisabled(id: number): boolean {
    // In edit mode nothing can be selected, which keeps taps meant for the user's own subjects
    // away from the selection.
    return this.isInEditMode() || (id === MY_SUBJECTS_MAINTOPIC.id && !this.userMaintopics().length);
  }

  protected startEditMode(): void {
    // The first edit starts from the user's present subjects. Without this copy, the first tap
    // would begin with an empty list and the others would be lost on saving. Later calls continue
    // with the edits already made.
    this.editedIds.update((ids) => ids ?? this.ownIds());
    this.isInEditMode.set(true);
  }
  protected onEditItemClicked({ id }: Maintopic): void {
    this.isChanged.set(true);
    // Toggles the id in a new array, which the signal needs in order to notice the change: [3, 5]
    // becomes [3] after a tap on 5, and then [3, 8] after one on 8.
    this.editedIds.update((ids = []) => (ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id]));
  }

  protected onSaveClick(): void {
    const newUserSubjectIds = this.editedIds() ?? [];
    // Read before the reset, since it decides below whether there is anything to send. Edit mode
    // ends in either case.
    const isChanged = this.isChanged();
    this.isChanged.set(false);
    this.isInEditMode.set(false);
    if (!isChanged) return;
    // Not ended with the list: what was saved is saved
    this.userStoreFacade.user$
      .pipe(
        first(),
        switchMap((user) => this.userService.updateUser(new UserUpdateBuilder(user).maintopicIds(newUserSubjectIds))),
      )
      .subscribe({
        // Tracked on completion, so the event is sent once and not for a failed update.
        complete: () =>
          this.analyticsService.trackEvent({ action: 'change_default_subjects', properties: { newUserSubjectIds } }),
        error: (error: unknown) => this.loggerService.error('Error updating user maintopics: ', error),
      });
  }

  private isCustomMaintopic(id: number): boolean {
    return this.customMaintopics.some((maintopic) => maintopic.id === id);
  }

  private search(maintopics: readonly Maintopic[]): readonly Maintopic[] {
    // Upper and lower case do not matter, and a match may lie inside a word: "BIO" finds
    // "Microbiology". Reading the signal here makes both computed lists follow the search text.
    const text = this.searchText().toLowerCase();
    return maintopics.filter((maintopic) =>
      this.translationService.getLocalizedProperty(maintopic, LocalizedPropertyName.NAME).toLowerCase().includes(text),
    );
  }
}
