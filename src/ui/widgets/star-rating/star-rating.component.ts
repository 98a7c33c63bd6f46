/*
 * Draws five star buttons, fills those up to the rating and colours them through a class on the
 * host. Data goes one way: the rating comes in, a tap goes out.
 */
import { Component, input, output } from '@angular/core';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/**
 * The index is the rating, so the empty entry for 0 has to stay in front: 1 gives 'bad', 2 and 3
 * give 'medium', 4 and 5 give 'good'.
 */
const Classes = ['', 'bad', 'medium', 'medium', 'good', 'good'];

/** Up to five stars for how somebody liked something. */
@Component({
  selector: 'app-star-rating',
  imports: [IconButtonComponent],
  template: `
    @for (star of [1, 2, 3, 4, 5]; track star) {
      <button
        uiIconButton
        size="lg"
        type="button"
        [attr.aria-label]="star + ' / 5'"
        [attr.aria-pressed]="star === rating()"
        (click)="rated.emit(star)"
      >
        <i aria-hidden="true" [class]="star <= rating() ? 'app-icon-star-fill' : 'app-icon-star'"></i>
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
    }
    :host(.bad) .app-icon-star-fill {
      color: var(--clr-icon-rate-bad);
    }
    :host(.medium) .app-icon-star-fill {
      color: var(--clr-icon-rate-ok);
    }
    :host(.good) .app-icon-star-fill {
      color: var(--clr-icon-rate-good);
    }
  `,
  host: { role: 'group', '[class]': 'classes[rating()]' },
})
export class StarRatingComponent {
  /** 0 until there is one. */
  readonly rating = input(0);
  /**
   * The tapped star, 1 to 5. It is not kept here: the stars change only when the parent passes it
   * back as the rating.
   */
  readonly rated = output<number>();

  protected readonly classes = Classes;
}
