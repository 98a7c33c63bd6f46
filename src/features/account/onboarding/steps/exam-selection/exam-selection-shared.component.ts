/*
 * Loads the exams of the user's country, adds an entry for none of them, and turns the choice into
 * exam ids together with the subjects that follow from it. The parent holds the chosen exams in a
 * form control, while the public continue takes them as its argument. The subjects are fetched
 * before the store is touched, so a failed fetch leaves the earlier answers as they were. The
 * failure is then logged, emitted to the parent and shown to the user.
 */
import { Component, DestroyRef, inject, input, output, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { Observable, map, of, switchMap, take, throwIfEmpty } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { ExamsService } from '@/data/api/exams/exams.service';
import { MaintopicsServiceToken } from '@/data/api/maintopics/maintopics-proxy.service';
import { Exam, ExamId } from '@/models/exam';
import { Maintopic } from '@/models/maintopic';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';
import { ListRetryComponent } from '../../list-retry/list-retry.component';
import { OfferedListsService } from '../../list-retry/offered-lists.service';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The final exams of the user's country, and "none of these". */
@Component({
  selector: 'app-exam-selection-shared',
  imports: [
    ColoredIconLabelComponent,
    ListOptionComponent,
    ListRetryComponent,
    ReactiveFormsModule,
    SelectionListComponent,
    ListStateComponent,
    TranslatePipe,
  ],
  providers: [OfferedListsService],
  templateUrl: './exam-selection-shared.component.html',
  styleUrl: './exam-selection-shared.component.css',
})
export class ExamSelectionSharedComponent {
  /**
   * Belongs to the parent, so the choice lives outside this component.
   */
  readonly control = input.required<FormControl<Exam[]>>();
  /** The choice could not be used, and the user knows. */
  readonly failed = output();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly customDialogService = inject(CustomDialogService);
  /**
   * Handed to takeUntilDestroyed explicitly, because continue runs outside an injection context,
   * where the operator could not look it up itself.
   */
  private readonly destroyRef = inject(DestroyRef);
  private readonly examsService = inject(ExamsService);
  private readonly loggerService = inject(LoggerService);
  private readonly maintopicsService = inject(MaintopicsServiceToken);
  private readonly offeredListsService = inject(OfferedListsService);
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly translationService = inject(TranslationService);

  private readonly list = viewChild.required<SelectionListComponent<Exam>>(SelectionListComponent);
  /**
   * Undefined while loading. As take(1) stands before switchMap, it limits the selection to one
   * value but not the inner request, which may still emit more than once.
   */
  protected readonly exams = toSignal(
    this.onboardingStore.userSelection$.pipe(
      // The choice itself changes the selection
      take(1),
      switchMap(({ countryId }) => this.loadExams(countryId)),
    ),
  );

  /**
   * The event goes out before the subjects are fetched. An attempt that fails is therefore
   * reported as well, and a repeated one is reported again.
   */
  continue(exams: readonly Exam[]): void {
    const examIds = exams.map(({ id }) => id);
    this.analyticsService.trackEvent({
      action: 'onboarding_select_exams',
      properties: { examIds, examNames: exams.map(({ name }) => name) },
    });
    // Leaving the step cancels the fetch. Otherwise a late answer would patch the store and
    // continue from a step that the user has already left.
    this.loadOnlySubjects(examIds)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        // Ids and subjects go in one patch, so no selection in between pairs new exams with old
        // subjects. The array is built from these exams alone and does not contain what was picked
        // earlier in the AP step.
        next: (examMaintopics) => this.onboardingStore.patchUserSelectionAndContinue({ examIds, examMaintopics }),
        error: (error: unknown) => {
          this.loggerService.error('The subjects of the exams could not be fetched:', error);
          this.failed.emit();
          void this.customDialogService.showAlertMessage('ERROR.ERROR_GENERIC');
        },
      });
  }

  /** Who chooses "none of these" takes the others back, and the other way round. */
  protected keepNoneApart(chosen: Exam): void {
    const isNone = ({ id }: Exam) => id === ExamId.NONE;
    // Deselects whatever is on the other side from the chosen entry. With A and B selected,
    // choosing NONE removes both; with NONE selected, choosing A removes only NONE. The chosen
    // entry is on its own side and stays, so it does not matter whether it is already selected.
    this.list().deselectAll((option) => option.isSelected() && isNone(option.value() as Exam) !== isNone(chosen));
  }

  private loadExams(countryId: number | undefined): Observable<readonly Exam[]> {
    const none: Exam = {
      id: ExamId.NONE,
      name: this.translationService.get('ONBOARDING.EXAMS.NONE'),
      colorId: 7,
      iconName: 'app-icon-none',
      countryId,
    };
    // Without a country no request is made. The entry for none is added after orRetry, so that any
    // list coming out of it, even an empty one, ends with a choice the user can make.
    return (countryId ? this.examsService.getExams(countryId) : of([])).pipe(
      this.offeredListsService.orRetry<readonly Exam[]>([]),
      map((exams) => [...exams, none]),
    );
  }

  /** The subject of each exam that has just one. Among several the pupil chooses in a step of its own. */
  private loadOnlySubjects(examIds: readonly number[]): Observable<Maintopic[]> {
    // Without take(1) the patch in continue would change the selection, which would start another
    // fetch and another patch, and so on. throwIfEmpty turns a request that completes without a
    // value into an error; otherwise neither callback would run and the user would be stuck
    // without a message.
    return this.onboardingStore.userSelection$.pipe(
      take(1),
      switchMap(({ countryId, classLevel, schoolType, userGroup }) =>
        this.maintopicsService.getMaintopics({
          countryId,
          classLevel: classLevel?.value,
          schoolType: schoolType?.id,
          userGroup,
          exams: examIds,
        }),
      ),
      throwIfEmpty(),
      map((subjects) =>
        examIds.flatMap((examId) => {
          // If exam 1 has subject X, exam 2 has Y and Z and exam 3 has none, the result is [X], as
          // flatMap drops the empty arrays. The subjects come in the order of examIds, and no
          // exams give an empty array.
          const ofExam = subjects.filter((subject) => subject.examId === examId);
          return ofExam.length === 1 ? ofExam : [];
        }),
      ),
    );
  }
}
