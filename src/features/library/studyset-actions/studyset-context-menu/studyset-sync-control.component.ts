import { Component, input, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SlideToggleComponent } from '@/ui/kit/slide-toggle/slide-toggle.component';
import { SyncButtonComponent } from '@/ui/kit/sync-button/sync-button.component';
import type { SyncViewModel } from '../subject-card-sync.store';

/** The row that says whether a studyset is kept on the device, with the switch for it. */
@Component({
  selector: 'app-studyset-sync-control',
  imports: [SlideToggleComponent, SyncButtonComponent, TranslatePipe],
  template: `
    <ui-sync-button size="large" isDisabled aria-hidden="true" [syncState]="vm().syncState" />
    <div class="texts">
      <span id="sync-control-label">
        {{ vm().syncTextTranslationKey | translate }}{{ vm().syncTextSuffix && ' ' + vm().syncTextSuffix }}
      </span>
      @if (vm().syncSubAction; as act) {
        <button type="button" (click)="act()">{{ vm().syncSubText }}</button>
      } @else if (vm().syncSubText) {
        <span class="sub-text">{{ vm().syncSubText }}</span>
      }
    </div>
    <ui-slide-toggle
      ariaLabelledBy="sync-control-label"
      data-cy="sync-toggle"
      [checked]="vm().isSwitchedOn"
      [disabled]="vm().isSwitchDisabled"
      (checkedChange)="toggled.emit($event)"
    />
  `,
  styleUrl: './studyset-sync-control.component.css',
  host: { class: 'list-row', '(click)': 'onClick($event)' },
})
export class StudysetSyncControlComponent {
  readonly vm = input.required<SyncViewModel>();
  readonly toggled = output<boolean>();

  private readonly slideToggle = viewChild.required(SlideToggleComponent);

  /** A tap beside the switch is meant for it, too. */
  protected onClick({ target }: Event): void {
    if (!(target as Element).closest('button, ui-slide-toggle')) this.slideToggle().toggle({ shouldEmitEvent: true });
  }
}
