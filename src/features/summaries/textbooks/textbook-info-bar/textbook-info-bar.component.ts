/*
 * Shows a badge for the textbook's main topic and the number of its chapters. Each part stands
 * alone: without a topic the badge is left out, and a count of 0 is falsy, so no text about zero
 * chapters appears.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { MaintopicsStoreFacade } from '@/data/store/maintopics/maintopics-store.facade';
import { Textbook } from '@/models/textbook';
import { MaintopicBadgeComponent } from '@/ui/widgets/studyset-badges/maintopic-badge.component';

/** The subject of a textbook, and how many chapters it has. */
@Component({
  selector: 'app-textbook-info-bar',
  imports: [MaintopicBadgeComponent, TranslatePipe],
  template: `
    @if (maintopic(); as maintopic) {
      <app-maintopic-badge [maintopic]="maintopic" />
    }
    @if (textbook().textbookChapters.length; as count) {
      <span>{{ 'TEXTBOOKS.NUM_CHAPTERS' | translate: { count } }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--spacer-sm);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
      --maintopic-badge-max-width: 20rem;
    }
  `,
})
export class TextbookInfoBarComponent {
  readonly textbook = input.required<Textbook>();

  /**
   * Hands over a signal and not a value, because the required input cannot be read yet while the
   * fields are set up. A null topic is passed on as undefined.
   */
  protected readonly maintopic = inject(MaintopicsStoreFacade).followMaintopic(
    computed(() => this.textbook().maintopic ?? undefined),
  );
}
