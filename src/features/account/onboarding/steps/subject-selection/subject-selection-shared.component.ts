/*
 * On init the user's selection so far decides which subjects are fetched; they are then read from
 * the maintopics store, preselected if several may be chosen, and put into a signal. The visible
 * list is computed from that signal and the search text. Both form controls belong to the parent:
 * one carries the choice, the other the search text, and this component enables the search once
 * there is a list. The parent calls `continue` to have the choice emitted.
 */
import {
  Component,
  DestroyRef,
  OnInit,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Observable, map, switchMap, take, withLatestFrom } from 'rxjs';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { sortPredicateFirst } from '@/core/util/lists';
import { MaintopicsServiceToken } from '@/data/api/maintopics/maintopics-proxy.service';
import { Maintopic } from '@/models/maintopic';
import { MaintopicSelectionMode, isPseudoMaintopic } from '@/models/pseudo-maintopics';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { UserStoreFacade } from '@/data/store/user/user-store.facade';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { ListOptionSelectionTimeout } from '@/ui/kit/selection-list/list-option.directive';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ListRetryComponent } from '../../list-retry/list-retry.component';
import { OfferedListsService } from '../../list-retry/offered-lists.service';
import { OnboardingUserSelection, SignupParams } from '../../onboarding-user-selection';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The subjects that a user like this one may have, to choose one or several from. */
@Component({
  selector: 'app-subject-selection-shared',
  imports: [
    ColoredIconLabelComponent,
    ListOptionComponent,
    ListRetryComponent,
    LocalizedPropertyPipe,
    ReactiveFormsModule,
    SelectionListComponent,
    ListStateComponent,
    TranslatePipe,
  ],
  providers: [OfferedListsService],
  templateUrl: './subject-selection-shared.component.html',
})
export class SubjectSelectionSharedComponent implements OnInit {
  readonly disabled = input(false);
  /** Lists the subjects of this exam in place of the ordinary ones. */
  readonly examId = input<number>();
  readonly headingTranslationKey = input.required<string>();
  readonly multiple = input(false, { transform: booleanAttribute });
  /** Used with `multiple`: otherwise a tap is the choice. */
  readonly subjectsFormControl = input.required<FormControl<Maintopic[]>>();
  readonly filterFormControl = input.required<FormControl<string>>();
  readonly maintopicsSelected = output<Maintopic[]>();

  private readonly destroyRef = inject(DestroyRef);
  private readonly maintopicsService = inject(MaintopicsServiceToken);
  private readonly maintopicsStoreFacade = inject(MaintopicsStoreFacade);
  private readonly offeredListsService = inject(OfferedListsService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly translationService = inject(TranslationService);
  private readonly user = toSignal(inject(UserStoreFacade).user$);

  private readonly searchText = signal('');
  /**
   * Undefined means still loading, which an empty list does not.
   */
  protected readonly subjects = signal<readonly Maintopic[] | undefined>(undefined);
  /** The chosen ones come first, but no subject moves away under the finger that chooses it. */
  protected readonly shownSubjects = computed(() => {
    const text = this.searchText().trim().toLowerCase();
    // Pseudo subjects pass every search, so that a user who finds nothing can still pick one. An
    // empty text is part of every name and filters nothing out.
    const found = (this.subjects() ?? []).filter(
      (subject) =>
        isPseudoMaintopic(subject) ||
        this.translationService.getLocalizedProperty(subject, 'name').toLowerCase().includes(text),
    );
    if (!this.multiple()) return found;
    // A control's value is no signal, so a tap does not recompute the list, and the order stays as
    // it is. The chosen subjects move up at the next change of the search text or of the subjects.
    const chosen = this.subjectsFormControl().value;
    return sortPredicateFirst(found, (subject) => chosen.includes(subject));
  });
  protected readonly selectionTimeout = computed(() => (this.multiple() ? 0 : ListOptionSelectionTimeout));

  ngOnInit(): void {
    const filterFormControl = this.filterFormControl();
    filterFormControl.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((text) => this.searchText.set(text));
    // `take(1)` stands before the `switchMap`: it ends the watch on the selection, not on the
    // subjects, so storing an answer does not start another load.
    this.onboardingStore.userSelection$
      .pipe(
        take(1),
        switchMap((selection) => this.loadSubjects(selection).pipe(map((subjects) => ({ selection, subjects })))),
        withLatestFrom(this.onboardingStore.signupParams$),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(([{ selection, subjects }, signupParams]) => {
        // Must come before `subjects.set`: the computed list reads the control without tracking
        // it, and would otherwise be sorted before the preselection is in place.
        if (this.multiple()) this.subjectsFormControl().setValue(this.preselect(subjects, selection, signupParams));
        this.subjects.set(subjects);
        // The search stays disabled while a list is missing. Enabling would by default emit the
        // unchanged text, which is no search by the user.
        if (!this.offeredListsService.areMissing()) filterFormControl.enable({ emitEvent: false });
      });
  }

  /**
   * Emits what the control holds, including the preselected subjects that the user has not
   * touched.
   */
  continue(): void {
    this.maintopicsSelected.emit(this.subjectsFormControl().value);
  }

  /** The whole list returns, with what was found on top. */
  protected clearSearch(): void {
    // Setting the control reaches `searchText` through its `valueChanges`, so the field and the
    // list are reset together.
    if (this.searchText()) this.filterFormControl().setValue('');
  }

  private loadSubjects(selection: OnboardingUserSelection): Observable<readonly Maintopic[]> {
    // Given an exam, only its subjects are requested: 12 becomes `[12]`. Without one, the ids of
    // all the exams in the selection are sent.
    const examId = this.examId();
    const useParams = {
      countryId: selection.countryId,
      classLevel: selection.classLevel?.value,
      schoolType: selection.schoolType?.id,
      userGroup: selection.userGroup,
      exams: examId ? [examId] : selection.examIds,
    };
    // The fetch yields no subjects itself; they are read from the store once it is done. As
    // `examId` is undefined for the ordinary list, the filter's comparison then keeps the subjects
    // that have no exam id.
    return this.maintopicsService.fetchMaintopicsIfNecessary({ useParams }).pipe(
      this.offeredListsService.orRetry<void>(undefined),
      switchMap(() =>
        this.maintopicsStoreFacade.maintopics({
          // The list may hold an entry of its own for "other"
          filter: (subject) => subject.examId === examId && !isPseudoMaintopic(subject),
          mode: MaintopicSelectionMode.MAINTOPIC_OTHER_SELECTABLE,
          sorted: { customMaintopicsPosition: 'end' },
        }),
      ),
    );
  }

  /**
   * Who returns to the step finds the own choice, and who updates the profile the subjects so far: continuing replaces
   * them. The options are told apart by identity, so they are looked up by id.
   */
  private preselect(
    subjects: readonly Maintopic[],
    { maintopics, examMaintopics }: OnboardingUserSelection,
    signupParams: SignupParams | undefined,
  ): Maintopic[] {
    const earlierChoice = this.examId() ? examMaintopics : maintopics;
    const savedIds = this.user()?.maintopicIds ?? [];
    // The choice made in this run wins over the saved subjects, and of those only the ones offered
    // here count. If none is left, the defaults apply.
    const earlier = earlierChoice.length ? earlierChoice : subjects.filter(({ id }) => savedIds.includes(id));
    // With subjects 5, 7 and 8, of which 8 is a default, an earlier choice of 5 and 9 selects just
    // 5. A signup parameter naming 7 adds it, so 5 and 7 are selected. Filtering the offered list,
    // rather than returning the earlier objects, keeps the identity that the options are compared
    // by.
    return subjects.filter(
      (subject) =>
        (earlier.length ? earlier.some(({ id }) => id === subject.id) : subject.default) ||
        subject.id === signupParams?.maintopicId,
    );
  }
}
