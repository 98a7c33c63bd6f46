/*
 * Shows the checklist of first steps with its progress and scrolls to the first step that is still
 * open. The state comes from FirstStepsService as a signal, from which the count and the next step
 * are derived. Tapping a card hands its step to that service, or shows a hint if a studyset is
 * needed first. When all steps are done, a toast appears, and after a short delay the parent is
 * told and the completion is stored.
 */
import {
  Component,
  ElementRef,
  afterRenderEffect,
  computed,
  effect,
  inject,
  output,
  viewChildren,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { TranslationService } from '@/core/i18n/translation.service';
import { ColoredIconLabelComponent } from '@/ui/kit/colored-icon-label/colored-icon-label.component';
import { ProgressBarComponent } from '@/ui/kit/progress-bar/progress-bar.component';
import { ToastPosition, ToastType, UtilsService } from '@/ui/overlays/utils.service';
import { ListLayoutComponent } from '@/ui/widgets/list-layout/list-layout.component';
import { FirstStepsStatusService } from './first-steps-status.service';
import { FirstStepId, FirstStepsService } from './first-steps.service';

/** Of the last word before the checklist goes, and how long it stays then. */
const TOAST_MS = 4000;
/**
 * Shorter than the toast, which therefore outlasts the checklist.
 */
const FAREWELL_MS = 1000;

interface FirstStep {
  readonly id: FirstStepId;
  readonly color: number;
  readonly icon: string;
  readonly textTranslationKey: string;
  /**
   * Such a step cannot be opened before FIRST_STUDYSET is done; onStepSelection checks this.
   */
  readonly needsStudyset?: boolean;
}

/**
 * The order matters: nextStep is an index into this list and is used for the cards as well.
 */
const Steps: readonly FirstStep[] = [
  {
    id: FirstStepId.FIRST_STUDYSET,
    color: 1,
    icon: 'app-icon-subject',
    textTranslationKey: 'FEED_ONBOARDING_STEPS.FIRST_STUDYSET',
  },
  {
    id: FirstStepId.TRY_WEB_APP,
    color: 5,
    icon: 'app-icon-mobile-to-webapp',
    textTranslationKey: 'FEED_ONBOARDING_STEPS.TRY_WEB_APP',
  },
  {
    id: FirstStepId.FIRST_FLASHCARD,
    color: 2,
    icon: 'app-icon-flashcards',
    textTranslationKey: 'FEED_ONBOARDING_STEPS.FIRST_FLASHCARD',
    needsStudyset: true,
  },
  {
    id: FirstStepId.INVITE_FRIENDS,
    color: 0,
    icon: 'app-icon-group',
    textTranslationKey: 'FEED_ONBOARDING_STEPS.INVITE_FRIENDS',
    needsStudyset: true,
  },
];

/** What a newcomer can begin with, until all of it is done. */
@Component({
  selector: 'app-feed-item-first-steps',
  imports: [ColoredIconLabelComponent, ListLayoutComponent, ProgressBarComponent, TranslatePipe],
  templateUrl: './feed-first-steps.component.html',
  styleUrl: './feed-first-steps.component.css',
})
export class FeedFirstStepsComponent {
  readonly completed = output();

  private readonly firstStepsService = inject(FirstStepsService);
  private readonly firstStepsStatusService = inject(FirstStepsStatusService);
  private readonly translationService = inject(TranslationService);
  private readonly utilsService = inject(UtilsService);

  protected readonly steps = Steps;
  /**
   * requireSync throws if nothing is emitted on subscription. It holds because each part of
   * completedSteps$ starts with false.
   */
  protected readonly completedSteps = toSignal(this.firstStepsService.completedSteps$, { requireSync: true });
  protected readonly completedCount = computed(() => Object.values(this.completedSteps()).filter(Boolean).length);
  /**
   * Is -1 when all steps are done; then there is no card at that index and nothing scrolls.
   */
  private readonly nextStep = computed(() => this.steps.findIndex(({ id }) => !this.completedSteps()[id]));
  private readonly cards = viewChildren<ElementRef<HTMLElement>>('card');

  constructor() {
    effect((onCleanup) => {
      // With three of four steps done nothing happens; the fourth starts the farewell.
      if (this.completedCount() < Steps.length) return;
      this.tell('COMPLETE', TOAST_MS);
      const farewell = setTimeout(() => {
        this.completed.emit();
        this.firstStepsStatusService.setCompleted(true);
      }, FAREWELL_MS);
      // If the count changes or the component is destroyed within that second, the timer is
      // dropped, and with it both the event and the stored completion.
      onCleanup(() => clearTimeout(farewell));
    });
    // Runs after rendering, since offsetLeft can only be measured once the cards are laid out. It
    // runs again when the next step or the cards change.
    afterRenderEffect(() => {
      const card = this.cards()[this.nextStep()]?.nativeElement;
      // Not into view, which could also move the page
      card?.parentElement?.scrollTo({ left: card.offsetLeft });
    });
  }

  protected onStepSelection({ id, needsStudyset }: FirstStep): void {
    const steps = this.completedSteps();
    // The hint takes precedence over the step's own state. A step that is already done does not
    // react to a tap.
    if (needsStudyset && !steps[FirstStepId.FIRST_STUDYSET]) this.tell('CREATE_STUDYSET_FIRST');
    else if (!steps[id]) this.firstStepsService.goToStep(id);
  }

  private tell(key: string, duration?: number): void {
    const text = this.translationService.get(`FEED_ONBOARDING_STEPS.${key}`);
    void this.utilsService.showToastMessage(text, ToastType.SUCCESS, ToastPosition.BOTTOM, duration);
  }
}
