import { Component, booleanAttribute, input } from '@angular/core';
import { ActivatedDirective } from '@/features/library/public/studyset-card/activated.directive';
import {
  CircleMultipleProgressbarComponent,
  ProgressSection,
} from '@/ui/kit/circle-multiple-progressbar/circle-multiple-progressbar.component';
import { InfoCardComponent } from '@/ui/kit/info-card/info-card.component';

/**
 * What the cards of all learning modes have in common: the icon or progress ring, the name of the mode and a line about
 * it. A tap anywhere counts, and reaches the card of the mode as a click. For keys and screen readers the name is a
 * button: around it all, the controls in it would be buttons in a button.
 */
@Component({
  selector: 'app-learn-mode-card',
  hostDirectives: [ActivatedDirective],
  imports: [CircleMultipleProgressbarComponent, InfoCardComponent],
  templateUrl: './learn-mode-card.component.html',
  styleUrl: './learn-mode-card.component.css',
  host: { '[class.disabled]': 'isDisabled()' },
})
export class LearnModeCardComponent {
  readonly heading = input.required<string>();
  /** Class of the icon font. */
  readonly icon = input.required<string>();
  /** Stands in the ring in place of the icon. */
  readonly count = input<string | number>();
  readonly progressSections = input<readonly ProgressSection[]>();
  readonly strokeWidth = input(10);
  readonly isDisabled = input(false, { transform: booleanAttribute });
  /** Quieter than the others, since there is nothing to do. */
  readonly isMuted = input(false, { transform: booleanAttribute });
  /** In place of the description. */
  readonly offlineText = input<string>();
}
