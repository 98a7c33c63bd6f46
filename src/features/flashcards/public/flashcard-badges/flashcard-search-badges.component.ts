/*
 * Shows up to two badges for a card from the search: one if it came from QLO and one for the main
 * topic of its original studyset. Each is left out when its information is missing, so the host
 * can be empty. Both follow the input signal, so another card updates them without further calls.
 */
import { Component, computed, inject, input } from '@angular/core';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Flashcard } from '@/models/flashcard';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';
import { QloBadgeComponent } from '@/ui/widgets/studyset-badges/qlo-badge.component';

/** Where a card that was found comes from. */
@Component({
  selector: 'app-flashcard-search-badges',
  imports: [MaintopicBadgeComponent, QloBadgeComponent],
  template: `
    @if (flashcard()?.originallyFromQlo) {
      <app-qlo-badge />
    }
    @if (maintopic(); as maintopic) {
      <app-maintopic-badge [maintopic]="maintopic" />
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--spacer-xs);
      min-width: 0;
      overflow: hidden;
      --maintopic-badge-max-width: none;
    }
  `,
})
export class FlashcardSearchBadgesComponent {
  /**
   * May be unset at first; no badge shows then.
   */
  readonly flashcard = input<Flashcard>();

  /**
   * Gets a signal rather than a value, because the input has no card yet when this field is set
   * up. The topic is followed again whenever the subject id changes.
   */
  protected readonly maintopic = inject(MaintopicsStoreFacade).followMaintopic(
    computed(() => this.flashcard()?.originalStudysetSubjectId),
  );
}
