/*
 * Offers the class levels of the chosen school type, or the general list if that type is missing
 * or has none of its own, followed by an entry for any other level. The list is built once, from
 * the first selection that arrives, and the answer is reported before it is stored. The styles put
 * the entries in three columns, or in two if there are exactly five.
 */
import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, take } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { AnalyticsService } from '@/session/analytics.service';
import { CLASS_LEVEL_OTHER_ID, ClassLevel, ClassLevels } from '@/models/school';
import { ListOptionComponent } from '@/ui/kit/selection-list/list-option.component';
import { SelectionListComponent } from '@/ui/kit/selection-list/selection-list.component';
import { OnboardingStore } from '../../../public/onboarding.store';

/** The step that asks pupils for their grade. */
@Component({
  selector: 'app-class-level-selection',
  imports: [ListOptionComponent, SelectionListComponent, TranslatePipe],
  templateUrl: './class-level-selection.component.html',
  styles: `
    /* Short labels: all fit on the screen side by side */
    ui-selection-list[type] {
      grid-template-columns: repeat(3, minmax(0, 216px));
    }
    /* Four of them, and "other" */
    ui-selection-list[type]:has(> :first-child:nth-last-child(5)) {
      grid-template-columns: repeat(2, minmax(0, 216px));
    }
    ui-list-option {
      --justify-content: center;
      --label-flex: none;
    }
    ui-list-option:last-child {
      --grid-column: 1 / -1;
    }
  `,
})
export class ClassLevelSelectionComponent {
  private readonly onboardingStore = inject(OnboardingStore);
  private readonly analyticsService = inject(AnalyticsService);
  private readonly translationService = inject(TranslationService);

  /**
   * The spread makes a new array, so the extra entry is not added to the shared ClassLevels or to
   * the list of the school type. After the first value the signal is fixed: a school type changed
   * later shows up only in a new instance of this component.
   */
  protected readonly classLevels = toSignal(
    this.onboardingStore.userSelection$.pipe(
      // The choice itself changes the selection
      take(1),
      map(({ schoolType }) => [...(schoolType?.classLevels ?? ClassLevels), this.otherClassLevel()]),
    ),
  );

  protected continue(classLevel: ClassLevel): void {
    this.analyticsService.trackEvent({
      action: 'onboarding_select_classlevel',
      properties: { classLevel: classLevel.value },
    });
    // Analytics gets the bare value, the store the whole object, because the flow for the United
    // Kingdom and the request for exam subjects read classLevel.value from it.
    this.onboardingStore.patchUserSelectionAndContinue({ classLevel });
  }

  /**
   * The constant serves as value, too, so this entry can pass through continue like a listed
   * level. That number is then what analytics receives and what later readers of classLevel.value
   * see.
   */
  private otherClassLevel(): ClassLevel {
    return {
      id: CLASS_LEVEL_OTHER_ID,
      value: CLASS_LEVEL_OTHER_ID,
      label: this.translationService.get('ONBOARDING.GRADE_SELECTION.OTHER'),
    };
  }
}
