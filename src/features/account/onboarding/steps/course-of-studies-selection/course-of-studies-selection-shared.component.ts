/*
 * Loads the courses for the chosen university and degree, narrows them by the search text and
 * stores the answer. The selection feeds the loaded list, and the shown list is computed from that
 * and the text. The search field itself belongs to the parent, which binds it to the public
 * control; the control starts disabled and is enabled when a list has arrived. A listed course and
 * the answer that it is missing take the same way out.
 */
import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { Observable, distinctUntilChanged, of, switchMap, tap } from 'rxjs';
import { LocalizedPropertyPipe } from '@/core/i18n/localized-property.pipe';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { UniversityService } from '@/data/api/universities/university.service';
import { COURSE_OF_STUDIES_OTHER_ID, CourseOfStudies } from '@/models/university';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ListRetryComponent } from '../../list-retry/list-retry.component';
import { OfferedListsService } from '../../list-retry/offered-lists.service';
import { OnboardingUserSelection } from '../../onboarding-user-selection';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The courses of the chosen university that lead to the chosen degree. */
@Component({
  selector: 'app-course-of-studies-selection-shared',
  imports: [
    ListOptionComponent,
    ListRetryComponent,
    LocalizedPropertyPipe,
    SelectionListComponent,
    ListStateComponent,
    TranslatePipe,
  ],
  providers: [OfferedListsService],
  templateUrl: './course-of-studies-selection-shared.component.html',
})
export class CourseOfStudiesSelectionSharedComponent {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly offeredListsService = inject(OfferedListsService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly translationService = inject(TranslationService);
  private readonly universityService = inject(UniversityService);

  /** Enabled once there is something to search. */
  readonly searchControl = new FormControl({ value: '', disabled: true }, { nonNullable: true });

  /**
   * valueChanges tells nothing before the first change, so the initial text makes the filter work
   * from the start. Enabling the control with emitEvent set to false does not reach this signal.
   */
  private readonly searchText = toSignal(this.searchControl.valueChanges, { initialValue: '' });
  /**
   * Undefined until the first list arrives. University and degree are compared by identity, so a
   * patch that keeps both causes no request; if one changes, switchMap drops the answer still
   * pending for the old pair. The "or" in tap works as an if: while the lists are missing, the
   * control is left as it is.
   */
  private readonly courses = toSignal(
    this.onboardingStore.userSelection$.pipe(
      // The choice of a course changes the selection, too
      distinctUntilChanged((a, b) => a.university === b.university && a.degree === b.degree),
      switchMap((selection) => this.loadCourses(selection)),
      tap(() => this.offeredListsService.areMissing() || this.searchControl.enable({ emitEvent: false })),
    ),
  );
  /**
   * Upper case and outer blanks do not count: " LAW " finds "Criminal Law". An empty term is
   * contained in every name, so the whole list is shown.
   */
  protected readonly foundCourses = computed(() => {
    const searchTerm = this.searchText().trim().toLowerCase();
    const courses = this.courses()?.filter((course) =>
      this.translationService.getLocalizedProperty(course, 'name').toLowerCase().includes(searchTerm),
    );
    // Lets undefined through, which keeps a list still loading apart from a search without a hit,
    // an empty array. Since filter has made a new array, sorting cannot disturb the loaded one.
    return courses && this.translationService.sortListByLocalizedProperty(courses, 'name');
  });

  /** Without a course: one that the list lacks. */
  protected continue(course?: CourseOfStudies): void {
    // Only a missing course leads to the constant; an id of 0 would be kept, which "or" would not
    // do.
    const courseOfStudiesId = course?.id ?? COURSE_OF_STUDIES_OTHER_ID;
    // A listed course is reported under its English name, in whatever language the list is shown,
    // so one course has one name in the events.
    const name = course
      ? course.nameLocalized['en']
      : this.translationService.get('ONBOARDING.COURSE_OF_STUDIES.OTHER');
    this.analyticsService.trackEvent({
      action: 'onboarding_select_course',
      properties: { courseOfStudiesId, name },
    });
    this.onboardingStore.patchUserSelectionAndContinue({ courseOfStudiesId });
  }

  private loadCourses({ university, degree }: OnboardingUserSelection): Observable<readonly CourseOfStudies[]> {
    // An empty list instead of no value: the signal leaves its undefined state even without a
    // university.
    if (!university) return of([]);
    // The operator has to sit on the inner stream. An error that got out of it would end the
    // stream of selections, and reading the courses signal would then throw.
    return this.universityService
      .getAllCoursesOfStudiesForUniversity(university.id, degree)
      .pipe(this.offeredListsService.orRetry<readonly CourseOfStudies[]>([]));
  }
}
