/*
 * Handles taps for all pictures inside the host with one listener, since clicks bubble up to it.
 * The tapped element decides whether anything opens, so content rendered later works too.
 */
import { Directive, inject } from '@angular/core';
import { isImageLoaded } from '@/core/util/html';
import { PlatformModalService } from '@/ui/overlays/platform-modal.service';

/** Opens the pictures in its content full screen when they are tapped. */
@Directive({ selector: '[appImagePopoverTrigger]', host: { '(click)': 'open($event.target)' } })
export class ImagePopoverTriggerDirective {
  private readonly platformModalService = inject(PlatformModalService);
  private isOpening = false;

  protected async open(target: EventTarget | null): Promise<void> {
    if (!(target instanceof HTMLImageElement) || !isImageLoaded(target) || this.isOpening) return;
    // A double tap opens one popover
    this.isOpening = true;
    try {
      // Loaded on demand, which takes time on the first tap; the flag is already set by then.
      const { ImagePopoverComponent } = await import('./image-popover.component');
      await this.platformModalService.create({
        component: ImagePopoverComponent,
        data: { imageSource: target.currentSrc, isWirisFormula: target.classList.contains('Wirisformula') },
        labelTranslationKey: 'GLOBAL.IMAGE',
        cssClasses: ['image-popover-class'],
      });
    } finally {
      // Also runs when the import or the opening fails, otherwise later taps would be ignored.
      this.isOpening = false;
    }
  }
}
