/*
 * Moves through the user's offers, one every half minute for as long as they can be seen. The
 * stream in the constructor waits for offers, turns visibility into running or stopped, and
 * advances `index`, from which `ad` and its orientation follow. Visibility joins three things: the
 * parent's input, the place on the screen and whether the app is active.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import { EMPTY, distinctUntilChanged, filter, map, of, switchMap, timer } from 'rxjs';
import { AppActiveService } from '@/core/platform/app-active.service';
import { orElse } from '@/core/util/stream-operators';
import { AdLocation } from '@/models/ad-location';
import { Advertisement } from '@/models/advertisement';
import { IsVisibleDirective } from '@/ui/widgets/is-visible.directive';
import { AdsBaseService } from '../../public/ads.service';
import { AdMediaOrientationService } from '../ad-media-orientation.service';
import { AdLabelPosition, AdLabelType, NimbraComponent } from './nimbra.component';

/** In milliseconds, like the next one. */
const PERIOD = 30_000;
/** Out of sight for less than that, an offer keeps its turn. */
const PATIENCE = 10_000;

/** The user's offers, one after the other. Takes no room when there are none. */
@Component({
  selector: 'app-auto-refresh-nimbra',
  imports: [IsVisibleDirective, NimbraComponent],
  template: `
    @if (hasAds()) {
      <app-nimbra
        isVisible
        [ad]="ad()"
        [labelPosition]="labelPosition()"
        [labelType]="labelType()"
        [location]="location()"
        [mediaOrientation]="mediaOrientation()"
        (isVisible)="isOnScreen.set($event.isVisible)"
      />
    }
  `,
  styles: `
    :host {
      display: block;
      width: 100%;
      max-width: 36rem;
    }
  `,
})
export class AutoRefreshNimbraComponent {
  readonly location = input.required<AdLocation>();
  readonly labelPosition = input<AdLabelPosition>('bottom');
  readonly labelType = input<AdLabelType>();
  readonly isVisible = input(true);

  private readonly adMediaOrientationService = inject(AdMediaOrientationService);
  /**
   * Undefined until the first answer, which `hasAds` treats like an empty list.
   */
  private readonly ads = toSignal(inject(AdsBaseService).getAds().pipe(orElse<readonly Advertisement[]>([])));
  private readonly isAppActive = toSignal(inject(AppActiveService).isAppActive$, { initialValue: true });
  /**
   * One before the start, so that the first tick gives (-1 + 1) % length = 0. Until then `ad` is
   * undefined.
   */
  private readonly index = signal(-1);
  /**
   * Starts as true because the element that reports it is created only once there are offers.
   */
  protected readonly isOnScreen = signal(true);
  private readonly isShowing = computed(() => this.isVisible() && this.isOnScreen() && this.isAppActive());

  protected readonly hasAds = computed(() => !!this.ads()?.length);
  protected readonly ad = computed(() => this.ads()?.[this.index()]);
  protected readonly mediaOrientation = computed(
    () => this.adMediaOrientationService.getAdMediaOrientation(this.ad(), this.location()).mediaOrientation,
  );

  constructor() {
    // Made here and not inside `switchMap`, since `toObservable` needs the injection context of
    // the constructor.
    const isShowing$ = toObservable(this.isShowing);
    // Going out of sight counts as a stop only after PATIENCE. A return before that cancels the
    // waiting timer, and `distinctUntilChanged` drops the repeated true, so the period is not
    // restarted. After a real stop, `timer(0, PERIOD)` shows the next offer at once. The last
    // filter drops ticks that fall into a short absence: hidden from second 25 to 33, the offer
    // misses the tick at 30 and stays until 60.
    toObservable(this.hasAds)
      .pipe(
        filter(Boolean),
        switchMap(() => isShowing$),
        switchMap((isShowing) => (isShowing ? of(true) : timer(PATIENCE).pipe(map(() => false)))),
        distinctUntilChanged(),
        switchMap((isRunning) => (isRunning ? timer(0, PERIOD) : EMPTY)),
        filter(() => this.isShowing()),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.index.update((index) => (index + 1) % this.ads()!.length));
  }
}
