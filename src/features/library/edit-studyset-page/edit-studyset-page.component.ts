/*
 * Lets the user edit the studyset named in the route and leaves the page when that is done. The id
 * leads to a fetch if necessary and then to the studyset in the store, from which the prefill of
 * the form and the preselected color are derived. On submit the form value is compared with that
 * studyset, and only the differences are sent. A successful save and a submit without changes both
 * end in leave(), which tracks the event and navigates.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { NavController } from '@ionic/angular/nav-controller';
import equal from 'fast-deep-equal';
import { EMPTY, catchError, switchMap, take } from 'rxjs';
import { TrackingSourceQueryParam } from '@/core/analytics/tracking-source';
import { ServerIdsService } from '@/core/bus/server-ids.service';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { toMidnightDateString } from '@/core/util/dates';
import { selectNumericParam } from '@/core/util/route-params';
import { StudysetsService } from '@/data/api/studysets/studysets.service';
import { StudysetsStoreFacade } from '@/data/store/studysets/studysets-store.facade';
import { CreateEditStudysetComponent } from '@/features/studyset-creation/public/create-edit-studyset/create-edit-studyset.component';
import { StudysetFormPrefill, StudysetFormValue } from '@/features/studyset-creation/public/studyset-creation.types';
import { CreateEditMode } from '@/models/create-edit-mode';
import { PseudoMaintopicId, isPseudoMaintopicId } from '@/models/pseudo-maintopics';
import { Studyset } from '@/models/studyset';
import { getStudysetEventProperties } from '@/models/studyset-event-properties';
import { StudysetUpdateBuilder } from '@/models/studyset-update.builder';
import { AnalyticsService } from '@/session/analytics.service';
import { NavigationService } from '@/session/navigation.service';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { CustomDialogService } from '@/ui/overlays/custom-dialog/custom-dialog.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ListStateComponent } from '@/ui/widgets/list-state/list-state.component';

@Component({
  selector: 'app-edit-studyset-page',
  imports: [
    CreateEditStudysetComponent,
    IonBackButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonTitle,
    IonToolbar,
    ListStateComponent,
    MirelColorDirective,
    TranslatePipe,
  ],
  templateUrl: './edit-studyset-page.component.html',
  styles: `
    ion-toolbar {
      --background: transparent;
      --color: currentcolor;
    }
    ion-back-button {
      color: inherit;
    }
  `,
})
export class EditStudysetPageComponent {
  private readonly serverIdsService = inject(ServerIdsService);
  private readonly studysetsService = inject(StudysetsService);
  private readonly studysetsStoreFacade = inject(StudysetsStoreFacade);
  private readonly navigationService = inject(NavigationService);
  private readonly navController = inject(NavController);
  private readonly loadingService = inject(LoadingService);
  private readonly customDialogService = inject(CustomDialogService);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly loggerService = inject(LoggerService);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);

  protected readonly mode = CreateEditMode.EDIT;
  /**
   * A parameter that is absent or empty becomes undefined.
   */
  protected readonly trackingSource = this.route.snapshot.queryParamMap.get(TrackingSourceQueryParam) || undefined;
  /**
   * Undefined until the studyset is there. The fetch is awaited once, and from then on the signal
   * follows the store. catchError sits inside the inner stream, so a failed fetch ends only this
   * attempt and a later id in the route is still handled.
   */
  protected readonly studyset = toSignal(
    this.route.paramMap.pipe(
      selectNumericParam('studysetId', { onError: () => void this.navigationService.navigateToLibrary() }),
      switchMap((id) => this.serverIdsService.followStudysetId(id)),
      switchMap((id) =>
        this.studysetsService.fetchStudysetIfNecessary(id).pipe(
          take(1),
          switchMap(() => this.studysetsStoreFacade.studysetById(id)),
          // The service opens the library
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
  /** Only what the form shows. */
  protected readonly createEditStudysetData = computed(() => toFormPrefill(this.studyset()), { equal });
  /** As it is being chosen. */
  protected readonly colorId = linkedSignal(() => this.createEditStudysetData()?.colorId);

  protected onCreateOrUpdateStudyset(value: StudysetFormValue): void {
    const studyset = this.studyset();
    // Before the studyset has loaded there is nothing to compare the form with.
    if (!studyset) return;
    const builder = toUpdate(studyset, value);
    // An empty body means that nothing differs, so the request is spared. Leaving still tracks a
    // completed edit.
    if (!Object.keys(builder.getBackendBody()).length) return this.leave(studyset);
    this.loadingService
      .whileLoading(() => this.studysetsService.updateStudyset(builder))
      .pipe(take(1))
      .subscribe({
        // Passes on the studyset from the answer, so that the tracked properties are those after
        // the save.
        next: (updated) => this.leave(updated),
        // The page is not left, so the user can submit again.
        error: (error: unknown) => {
          this.loggerService.info(error);
          void this.customDialogService.showAlertMessage('ERROR.ERROR_SUBJECT_EDIT');
        },
      });
  }

  private leave(studyset: Studyset): void {
    this.analyticsService.trackEvent({
      action: 'edit_subject_complete',
      properties: {
        ...getStudysetEventProperties(studyset),
        examDate: toMidnightDateString(studyset.examDate || null),
      },
    });
    // The text is looked for anywhere in the current URL, so its mere presence leads back to the
    // studyset, whatever value it has.
    if (this.router.url.includes('shouldReturnToStudyset'))
      void this.navigationService.navigateBackToStudyset(studyset.id, 'back_from_edit_studyset');
    else void this.navController.navigateBack('tabs/library');
  }
}

/**
 * Builds a new object each time, which is why createEditStudysetData compares by content: a change
 * of the studyset outside these five fields neither emits a new prefill nor resets the color being
 * chosen.
 */
function toFormPrefill(studyset: Studyset | undefined): StudysetFormPrefill | undefined {
  if (!studyset) return undefined;
  const { name, colorId, shared, examDate, maintopicId } = studyset;
  return { studysetName: name, colorId, shared, examDate, maintopicId };
}

/** Only what was changed here: the rest may have changed on another device since it was fetched. */
function toUpdate(studyset: Studyset, value: StudysetFormValue): StudysetUpdateBuilder {
  // A studyset whose maintopicId is undefined is treated as one under ALL_SUBJECTS.
  const { name, colorId, shared, examDate, maintopicId = PseudoMaintopicId.ALL_SUBJECTS } = studyset;
  const builder = new StudysetUpdateBuilder(studyset);
  if (value.studysetName !== name) builder.name(value.studysetName);
  if (value.colorId !== colorId) builder.colorId(value.colorId);
  // No date is an empty string in the form. A studyset without examDate and a value of '' are
  // therefore equal, while clearing an existing date hands '' to the builder.
  if (value.examDate !== (examDate ?? '')) builder.examDate(value.examDate);
  // Pseudo maintopics are compared as null. For a studyset under one of them a form value of null
  // is no change, but 7 is one; for a studyset in maintopic 7 it is the other way round.
  if (value.maintopicId !== (isPseudoMaintopicId(maintopicId) ? null : maintopicId))
    builder.maintopicId(value.maintopicId);
  if (value.shared !== shared) builder.shared(value.shared);
  return builder;
}
