/*
 * Shows a wide button that opens the menu of learning modes for the studyset of its page. The page
 * decides through `show` whether it can be used, and a visible keyboard overrules that; in both
 * cases the host becomes inert and fades out but stays in the layout. The menu is loaded ahead of
 * the first tap, a moment after the button is created.
 */
import { Component, DestroyRef, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AppStoreFacade } from '@/core/app-state/app-store.facade';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { ElementId } from '@/core/util/element-ids';
import { Studyset } from '@/models/studyset';
import { AnalyticsService } from '@/session/analytics.service';
import { SHOULD_RENAME_LEARN_MODES } from '@/session/learn-modes-renaming';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { LearnContextMenuService } from '../learn-modes/learn-context-menu/learn-context-menu.service';

/** In ms: the page's own requests come first. */
const PRELOAD_DELAY = 1000;

/** The large button of a studyset that opens the menu of learning modes. Its page places it above its content. */
@Component({
  selector: 'app-study-flashcards-button',
  imports: [ButtonComponent, TranslatePipe],
  template: `
    <button size="lg" type="button" uiButton [color]="studyset()?.colorId" [id]="buttonId" (click)="openLearnMenu()">
      {{
        (shouldRenameLearnModes() ? 'FLASHCARD_DASHBOARD.AB_LEARN_FLASHCARDS' : 'FLASHCARD_DASHBOARD.LEARN_FLASHCARDS')
          | translate
      }}
    </button>
  `,
  styles: `
    :host {
      display: block;
      transition: opacity var(--duration-slow);
    }
    :host([inert]) {
      opacity: 0;
    }
    button {
      width: 100%;
      box-shadow: var(--shadow-floating);
    }
  `,
  // Above the keyboard it would lie on what somebody searches for
  host: { '[inert]': '!show() || isKeyboardVisible()' },
})
export class StudyFlashcardsButtonComponent {
  /**
   * May be missing while the page is still loading; the button then has no colour of its own, and
   * the menu is opened with undefined.
   */
  readonly studyset = input<Studyset>();
  /** While it is false, taps reach what lies below. */
  readonly show = input(false);
  readonly isOffline = input(false);
  readonly isStudysetSynchronized = input(false);

  private readonly analyticsService = inject(AnalyticsService);
  private readonly learnContextMenuService = inject(LearnContextMenuService);
  protected readonly shouldRenameLearnModes = inject(SHOULD_RENAME_LEARN_MODES);
  /**
   * Undefined until the store has emitted, which counts as no keyboard.
   */
  protected readonly isKeyboardVisible = toSignal(inject(AppStoreFacade).isKeyboardVisible$);
  protected readonly buttonId = ElementId.LEARN_FLASHCARDS_BUTTON;

  constructor() {
    const timer = setTimeout(() => void this.learnContextMenuService.preload(), PRELOAD_DELAY);
    // Somebody who leaves the page within the first second does not load the menu for nothing.
    inject(DestroyRef).onDestroy(() => clearTimeout(timer));
  }

  protected openLearnMenu(): void {
    this.analyticsService.trackEvent({ action: 'tap_learn_floating_button' });
    // The inputs are read at the moment of the tap. The menu gets plain values, so later changes
    // of the inputs do not reach it this way.
    void this.learnContextMenuService.showModal({
      studyset: this.studyset(),
      isOffline: this.isOffline(),
      isStudysetSynchronized: this.isStudysetSynchronized(),
      hasMaxWidth: true,
    });
  }
}
