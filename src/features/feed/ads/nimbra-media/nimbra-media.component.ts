/*
 * Picks the picture or video of an offer for the wanted orientation and place, and keeps the
 * loading and sound state that goes with it. Both states hang on `media`: another choice sets them
 * back to loading and muted, an equal one leaves them as they are. The parent hears of loads and
 * sound changes through outputs, while failures go to the log.
 */
import { Component, ElementRef, computed, inject, input, linkedSignal, output } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { AdLocation } from '@/models/ad-location';
import { AdOrientation, Advertisement } from '@/models/advertisement';
import { IsVisibleDirective } from '@/ui/widgets/is-visible.directive';
import { AdRatio, chooseAdMedia } from './ad-media';
import { MuteToggleComponent } from './mute-toggle.component';
import { NimbraSkeletonComponent } from './nimbra-skeleton.component';

/** The picture or video of a partner's offer. Taps and views are counted by whoever places it. */
@Component({
  selector: 'app-nimbra-media',
  imports: [IsVisibleDirective, MuteToggleComponent, NimbraSkeletonComponent, TranslatePipe],
  templateUrl: './nimbra-media.component.html',
  styleUrls: ['./ad-shape.css', './nimbra-media.component.css'],
  host: { '[class.is-loading]': 'isLoading()', '[style.--ad-ratio]': 'ratio()' },
})
export class NimbraMediaComponent {
  readonly ad = input.required<Advertisement>();
  readonly mediaOrientation = input<AdOrientation>('landscape');
  readonly location = input<AdLocation>();

  readonly mutedChanged = output<boolean>();
  /** Once for each offer whose picture or video has come. */
  readonly isMediaLoaded = output<true>();

  private readonly loggerService = inject(LoggerService);

  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  /**
   * The id is part of the value so that two offers with the same picture still differ, and the
   * second one begins loading anew.
   */
  protected readonly media = computed(
    () => ({ adId: this.ad().id, ...chooseAdMedia(this.ad(), this.mediaOrientation(), this.location()) }),
    // The same offer can come once more from the server
    { equal: (a, b) => JSON.stringify(a) === JSON.stringify(b) },
  );
  /**
   * A video takes the shape that was asked for, a picture the shape that `chooseAdMedia` settled
   * on.
   */
  protected readonly ratio = computed(
    () => AdRatio[this.media().videoSource ? this.mediaOrientation() : this.media().orientation],
  );
  /**
   * Can be set by hand, yet returns to true as soon as `media` changes.
   */
  protected readonly isLoading = linkedSignal({ source: this.media, computation: () => true });
  protected readonly isMuted = linkedSignal({ source: this.media, computation: () => true });

  protected onLoaded(): void {
    // A second load event for the same media stops here, so the output fires once.
    if (!this.isLoading()) return;
    this.isLoading.set(false);
    this.isMediaLoaded.emit(true);
  }
  protected onError(error: unknown): void {
    this.loggerService.error('Failed loading advertisement: ', error);
  }

  protected setMuted(isMuted: boolean): void {
    this.isMuted.set(isMuted);
    this.mutedChanged.emit(isMuted);
  }

  /**
   * `play()` gives a promise that rejects when the browser refuses to start or a pause comes
   * first. Catching it turns that into a warning instead of an unhandled rejection.
   */
  protected playOrPause(video: HTMLVideoElement, isVisible: boolean): void {
    if (!isVisible) return video.pause();
    video.play().catch((error: unknown) => this.loggerService.warn('The video of an offer does not play', error));
  }
}
