/*
 * Shows the favourite state and the count of one studyset, and emits the wanted state on a click
 * or the space key. Nothing here changes on that event: the parent has to act on it, and the
 * display then follows either a new studyset input or a notice from StudysetMessageService. Until
 * a new count arrives, notices are bridged by a local correction that is added to the studyset's
 * own count.
 */
import { Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { StudysetMessageService } from '@/core/bus/studyset-message.service';
import { Studyset } from '@/models/studyset';
import { isFavoriteStudyset } from '@/models/studyset-predicates';
import { FavoriteIconComponent } from '@/ui/kit/favorite-icon/favorite-icon.component';
import { PreventParentActivatedDirective } from '@/ui/kit/prevent-parent-activated/prevent-parent-activated.directive';
import { NumberWithUnitsPipe } from '@/ui/widgets/number-with-units.pipe';

/** The heart of a studyset, and how many people keep it. It changes when the studyset does, not by the tap itself. */
@Component({
  selector: 'app-studyset-card-favorite-section',
  imports: [FavoriteIconComponent, NumberWithUnitsPipe, PreventParentActivatedDirective],
  template: `
    <span>{{ consumerCount() | numberWithUnits }}</span>
    <ui-favorite-icon
      tabindex="0"
      uiPreventParentActivated
      [isFavorite]="isFavorite()"
      (click)="ask($event)"
      (keydown.space)="ask($event); $event.preventDefault()"
    />
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      color: var(--clr-text-subtle);
      font-size: var(--font-size-caption);
    }
    ui-favorite-icon {
      width: var(--tap-size);
      height: var(--tap-size);
      border-radius: var(--border-radius-max);
      cursor: pointer;
    }
  `,
})
export class StudysetCardFavoriteSectionComponent {
  readonly studyset = input<Studyset>();
  /** What the user wants it to be. */
  readonly isFavoriteChange = output<boolean>();

  protected readonly isFavorite = linkedSignal(() => isFavoriteStudyset(this.studyset()));
  protected readonly consumerCount = computed(() => (this.studyset()?.consumerCount ?? 0) + this.newConsumers());

  /**
   * A string compares by value, so a new studyset object with the same id and count leaves the
   * correction alone. With a count of 10 and one notice, 11 is shown; once the studyset itself
   * says 11, the text differs, the correction falls back to 0 and 11 stays.
   */
  private readonly countedState = computed(() => `${this.studyset()?.id} ${this.studyset()?.consumerCount}`);
  /** The studyset changes after the notice, but not yet its count: that comes with the server's answer. */
  private readonly newConsumers = linkedSignal({ source: this.countedState, computation: () => 0 });

  constructor() {
    inject(StudysetMessageService)
      .onFavoriteStateChangedForStudysetWithId()
      .pipe(takeUntilDestroyed())
      .subscribe(({ studysetId, isFavorite }) => {
        if (studysetId !== this.studyset()?.id) return;
        this.isFavorite.set(isFavorite);
        this.newConsumers.update((count) => count + (isFavorite ? 1 : -1));
      });
  }

  /**
   * Stops the event so that a card around the heart does not take it for a click of its own.
   */
  protected ask(event: Event): void {
    event.stopPropagation();
    this.isFavoriteChange.emit(!this.isFavorite());
  }
}
