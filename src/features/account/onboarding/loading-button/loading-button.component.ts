import { Location } from '@angular/common';
import { Component, booleanAttribute, computed, inject, input, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { filter, merge } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { SpinnerComponent } from '@/ui/kit/spinner/spinner.component';
import { OnboardingStore } from '../../public/onboarding.store';

/** The main button of a step: busy from the tap on, until the next page is there. Listen to its `click`. */
@Component({
  selector: 'app-loading-button',
  imports: [SpinnerComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="main-gradient-button ui-action-button"
      [disabled]="isDisabled()"
      [attr.aria-busy]="loading()"
      (click)="loading.set(true)"
    >
      @if (loading()) {
        <ui-spinner aria-hidden="true" />
        {{ 'GLOBAL.PERSONALISING' | translate }}...
      } @else {
        <ng-content />
      }
    </button>
  `,
  styleUrl: './loading-button.component.css',
  host: { '[attr.disabled]': "isDisabled() ? '' : null" },
})
export class LoadingButtonComponent {
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Where no next page comes, because something has failed, the parent sets it back. */
  readonly loading = model(false);

  protected readonly isDisabled = computed(() => this.disabled() || this.loading());

  constructor() {
    const location = inject(Location);
    const arrived$ = inject(Router).events.pipe(
      filter((event) => event instanceof NavigationEnd && location.path().includes(event.url)),
    );
    merge(arrived$, inject(OnboardingStore).finishFailed$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.loading.set(false));
  }
}
