/*
 * Opens the filter sheet for the exercises of a studyset or a chapter and stores what was chosen.
 * The current filter is read once from the store, handed to the sheet and later compared with the
 * answer; only a different filter is written back, under the same studyset or chapter. Analytics
 * learns of either outcome. Callers get undefined when nothing has changed.
 */
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { TranslationService } from '@/core/i18n/translation.service';
import { ExercisesStoreFacade } from '@/data/store/exercises/exercises-store.facade';
import { ExerciseFilterSettings, areExerciseFiltersEqual } from '@/models/exercise-filter';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { ModalController, createForOneTap } from '@/ui/overlays/overlay-controllers';
import { AutoHeightSheetOptions, presentForAnswer } from '@/ui/overlays/overlay-presentation';

/** As analytics knows the screens that show the filter. */
export const ExerciseFilterPage = { LIST: 'exercise-list', PRACTICE: 'exercise-practice' } as const;
/**
 * The union of the values above, 'exercise-list' or 'exercise-practice', derived so that a new
 * entry in the constant extends the type as well.
 */
export type ExerciseFilterPage = (typeof ExerciseFilterPage)[keyof typeof ExerciseFilterPage];

/**
 * At least one of studyset and textbookContext must be given, or no sheet opens. With both, the
 * studyset wins.
 */
export interface ExerciseFilterOptions {
  readonly page: ExerciseFilterPage;
  /** Whose exercises they are; otherwise those of the chapter. */
  readonly studyset?: Studyset;
  readonly textbookContext?: { readonly textbookId: number; readonly chapterId: number };
}

/** Lets the user choose which exercises of a list to see. */
@Injectable({ providedIn: 'root' })
export class ExerciseFilterService {
  private readonly analyticsService = inject(AnalyticsService);
  private readonly exercisesStoreFacade = inject(ExercisesStoreFacade);
  private readonly modalController = inject(ModalController);
  private readonly translationService = inject(TranslationService);

  /** Answers with a changed filter, which is stored by then. */
  async showFilterModal(options: ExerciseFilterOptions): Promise<ExerciseFilterSettings | undefined> {
    const { page, studyset, textbookContext } = options;
    // Past this line a missing studyset means that there is a textbookContext, which the non-null
    // assertions below rely on.
    if (!studyset && !textbookContext) return undefined;
    // A snapshot: a change in the store while the sheet is open does not affect the comparison.
    // firstValueFrom also ends the subscription after that one value.
    const before = await firstValueFrom(
      studyset
        ? this.exercisesStoreFacade.currentFilterForStudysetId(studyset.id)
        : this.exercisesStoreFacade.currentFilterForChapterId(textbookContext!.chapterId),
    );
    const modal = await this.createModal(before, studyset);
    // Creating the sheet can yield nothing, and then there is no answer to wait for.
    const filter = modal && (await presentForAnswer<ExerciseFilterSettings>(modal));
    // Applying the same filter again counts as unchanged, just like closing the sheet, and spares
    // the store a write.
    const hasChanged = !!filter && !areExerciseFiltersEqual(filter, before);
    if (hasChanged && studyset) this.exercisesStoreFacade.setFilterForStudyset(studyset.id, filter);
    else if (hasChanged) this.exercisesStoreFacade.setFilterForTextbookChapter(textbookContext!.chapterId, filter);
    this.analyticsService.trackEvent({
      action: hasChanged ? 'exercise_filter_change' : 'exercise_filter_close_unchanged',
      properties: { page },
    });
    return hasChanged ? filter : undefined;
  }

  /**
   * The component is imported only when the sheet is opened, which keeps it out of the code loaded
   * at the start. The import sits inside the callback, so createForOneTap covers the loading too
   * and not just the creation. The names in componentProps must match the inputs of the component;
   * for a chapter the colour is undefined.
   */
  private createModal(filterSettings: ExerciseFilterSettings, studyset: Studyset | undefined) {
    return createForOneTap(async () => {
      const { ExerciseFilterModalComponent } = await import('./exercise-filter-modal.component');
      return this.modalController.create({
        ...AutoHeightSheetOptions,
        component: ExerciseFilterModalComponent,
        componentProps: { filterSettings, colorId: studyset?.colorId },
        htmlAttributes: { 'aria-label': this.translationService.get('SEARCH_FILTER.FILTERS') },
      });
    });
  }
}
