import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { NumberWithUnitsPipe } from '../number-with-units.pipe';

/** A block of a studyset's page: what it holds, how much of it, and the way to all of it. */
@Component({
  selector: 'app-content-group',
  imports: [LinkButtonComponent, NumberWithUnitsPipe, TranslatePipe],
  template: `
    <header [class.sticky]="sticky()">
      <div class="first-row">
        <h2 class="one-liner">{{ type() | translate }}</h2>
        <span class="count">{{ count() | numberWithUnits }}</span>
        <div class="end">
          @if (!displayShowAllButton()) {
            <ng-content select="[content-end]" />
          } @else if (count() > 0) {
            <button accent size="sm" type="button" uiLinkButton (click)="showAll.emit()">
              {{ 'CONSUMER_SUBJECT.SHOW_ALL' | translate }}
            </button>
          }
        </div>
      </div>
      <ng-content select="[content-header-second-row]" />
    </header>
    <ng-content />
  `,
  styleUrl: './content-group.component.css',
})
export class ContentGroupComponent {
  /** Key of the text that names the content: a `ContentType`. */
  readonly type = input.required<string>();
  readonly count = input(0);
  /** Without it the end of the row is for `content-end`. */
  readonly displayShowAllButton = input(true);
  /** Keeps the heading in view while the content scrolls. */
  readonly sticky = input(false);
  readonly showAll = output();
}
