/*
 * Shows a small card that asks for the survey, with buttons for yes, no and close. It appears when
 * the survey is enabled for the user and the survey service has it marked for later. Whichever
 * button is tapped, the stored flag is removed, the survey is completed in the service and the
 * card goes away; a yes opens the survey before that.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { AppStorageKey } from '@/core/storage/storage-keys';
import { UserFeaturesService } from '@/data/store/user/user-features.service';
import { SurveyService } from '@/features/guidance/public/survey.service';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { SurveyModalService } from '../public/survey-modal.service';

/** Offers the survey once more to users who have put it off. */
@Component({
  selector: 'app-feed-nps-survey',
  imports: [ButtonComponent, IconButtonComponent, TranslatePipe],
  template: `
    @if (isOffered()) {
      <p>{{ 'FEED.SURVEY' | translate }}</p>
      <button
        class="close"
        type="button"
        uiIconButton
        [attr.aria-label]="'GLOBAL.CLOSE' | translate"
        (click)="hideNpsSurveyFeedItem()"
      >
        <i class="app-icon-close" aria-hidden="true"></i>
      </button>
      <div>
        <button secondary type="button" uiButton (click)="hideNpsSurveyFeedItem()">
          {{ 'FEED.SURVEY_NO' | translate }}
        </button>
        <button type="button" uiButton (click)="showNpsSurveyPopup()">{{ 'FEED.SURVEY_YES' | translate }}</button>
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: var(--spacer-sm);
    }
    .close {
      margin: calc(-1 * var(--spacer-sm));
    }
    div {
      display: grid;
      grid-template-columns: 1fr 1fr;
      grid-column: 1 / -1;
      gap: var(--spacer-sm);
    }
    div button {
      padding-inline: var(--spacer-sm);
    }
  `,
})
export class FeedNpsSurveyComponent {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly surveyService = inject(SurveyService);

  /**
   * Needed to hide the card at once: `isWaiting` looks at the survey service only when
   * `isNpsSurveyEnabled$` emits, so a change there alone would not reach the template.
   */
  private readonly isAnswered = signal(false);
  private readonly isWaiting = toSignal(
    inject(UserFeaturesService).isNpsSurveyEnabled$.pipe(
      map((isEnabled) => isEnabled && this.surveyService.showNpsSurveyLater),
    ),
  );
  /**
   * Before the first emission `isWaiting` is undefined, which counts as no, so the card does not
   * flash up early.
   */
  protected readonly isOffered = computed(() => !!this.isWaiting() && !this.isAnswered());

  constructor() {
    // The feed can be tapped before the start gets there
    inject(SurveyModalService).init();
  }

  /**
   * A yes uses up the offer just as a no does, whether or not the user then finishes the survey.
   */
  protected showNpsSurveyPopup(): void {
    this.surveyService.forceShowNpsSurvey();
    this.hideNpsSurveyFeedItem();
  }
  protected hideNpsSurveyFeedItem(): void {
    this.browserStorageService.removeItemLocalStorage(AppStorageKey.SHOW_NPS_SURVEY_ON_FEED);
    // Not waited for, so the card disappears even while this is still under way.
    void this.surveyService.completeNpsSurvey();
    this.isAnswered.set(true);
  }
}
