/*
 * Renders one entry for each kind of content it receives, with icon, count and translated label,
 * and leaves out one kind that depends on the country. Both inputs may still be undefined while
 * the parent waits for its data.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { CountryId } from '@/models/country';
import { MirelColorDirective } from '@/ui/kit/color/mirel-color.directive';
import { AvailableContentItem, AvailableContentType } from '../../available-content';

/** How much there is to learn with, as a few large numbers. */
@Component({
  selector: 'app-available-content-list',
  imports: [MirelColorDirective, TranslatePipe],
  template: `
    @for (item of displayedContent(); track item.type) {
      <li>
        <i
          aria-hidden="true"
          uiMirelColor
          hasColoredText
          hasBackgroundSubtlest
          [class]="item.iconName"
          [colorId]="item.colorId"
        ></i>
        <strong>{{ item.count }}</strong>
        <span>{{ item.textTranslationKey | translate }}</span>
      </li>
    }
  `,
  styleUrl: './available-content-list.component.css',
  host: { role: 'list' },
})
export class AvailableContentListComponent {
  readonly availableContent = input<readonly AvailableContentItem[]>();
  readonly countryId = input<number>();

  /**
   * In the USA the slide sets are dropped and the exercises stay; for another country, or one not
   * known yet, it is the other way round.
   */
  protected readonly displayedContent = computed(() => {
    // Solutions of textbook exercises exist only there
    const left = this.countryId() === CountryId.USA ? AvailableContentType.SLIDESET : AvailableContentType.EXERCISE;
    // Without content the result is an empty list, so the template's loop needs no check of its
    // own.
    return this.availableContent()?.filter(({ type }) => type !== left) ?? [];
  });
}
