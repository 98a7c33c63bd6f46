/*
 * Opens and closes the steps of one solution and tells analytics what the user did with them.
 * Which steps are open is known only to the accordions, so areAllStepsOpen is derived from them
 * and toggleAll() decides by it. A single toggle passes through onStepToggle(), which tracks it
 * only if it is flagged as the user's.
 */
import { Component, booleanAttribute, computed, inject, input, output, viewChildren } from '@angular/core';
import type { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ExerciseSolution } from '@/models/exercise';
import { AnalyticsService } from '@/session/analytics.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ACCORDION_TIME, AccordionComponent, AccordionToggle } from '@/ui/widgets/accordion/accordion.component';
import { ScrollIntoViewDirective } from '@/ui/widgets/scrolling/scroll-into-view.directive';
import { ExerciseHintModalService } from '../exercise-hint-modal/exercise-hint-modal.service';
import { ExerciseTextComponent } from '../exercise-text.component';

/** One way to solve an exercise, step by step. */
@Component({
  selector: 'app-exercise-solution',
  imports: [
    AccordionComponent,
    ButtonComponent,
    ExerciseTextComponent,
    LinkButtonComponent,
    ScrollIntoViewDirective,
    TranslatePipe,
  ],
  templateUrl: './exercise-solution.component.html',
  styleUrl: './exercise-solution.component.css',
})
export class ExerciseSolutionComponent {
  readonly solution = input.required<ExerciseSolution>();
  /** Whether there is no other one, whose tabs would name it. */
  readonly singleSolution = input(false, { transform: booleanAttribute });
  /** The page's content, which scrolls. */
  readonly contentArea = input.required<IonContent>();
  /** For each step that the button for all opens or closes. */
  readonly stepToggle = output();

  private readonly analyticsService = inject(AnalyticsService);
  private readonly exerciseHintModalService = inject(ExerciseHintModalService);
  private readonly accordions = viewChildren(AccordionComponent);

  /**
   * Templates reach only members of their class, so the imported constant is repeated as one.
   */
  protected readonly ACCORDION_TIME = ACCORDION_TIME;
  protected readonly steps = computed(() => this.solution().solutionSteps);
  /**
   * Also true while there are no accordions, since every() holds for an empty list.
   */
  protected readonly areAllStepsOpen = computed(() =>
    this.accordions().every(({ currentlyOpened }) => currentlyOpened()),
  );

  protected toggleAll(): void {
    // Decided once before the loop, because the computed value can change while the accordions are
    // being toggled. With one of four steps open this is true: three are toggled, stepToggle is
    // emitted three times, and the open one is skipped. With all four open it is false and all
    // four close.
    const shouldOpen = !this.areAllStepsOpen();
    for (const accordion of this.accordions()) {
      if (accordion.currentlyOpened() === shouldOpen) continue;
      accordion.toggle({ triggeredProgrammatically: true });
      this.stepToggle.emit();
    }
    // One event for the whole click, however many steps it moved.
    this.analyticsService.trackEvent({ action: 'exercise_toggle_all_steps' });
  }

  protected onStepToggle({ triggeredByUser }: AccordionToggle): void {
    if (triggeredByUser) this.analyticsService.trackEvent({ action: 'exercise_toggle_one_step' });
  }

  protected showHint(hint: string, stepNumber: number): void {
    void this.exerciseHintModalService.showModal(hint, stepNumber);
    this.analyticsService.trackEvent({ action: 'exercise_show_hint', properties: { type: 'step' } });
  }
}
