import { Component, Injectable, ViewContainerRef, inject, input } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';

/** In milliseconds: long enough for the picture to be asked for. */
const LIFETIME = 2000;

@Component({
  selector: 'app-pixel',
  template: '<img alt="" [src]="pixelSource()" />',
  styles: `
    :host {
      pointer-events: none;
    }
    img {
      position: absolute;
      width: 1px;
      height: 1px;
      visibility: hidden;
    }
  `,
})
export class PixelComponent {
  readonly pixelSource = input('');
}

/** Loads the invisible pictures by which partners count views of their offers. */
@Injectable({ providedIn: 'root' })
export class PixelService {
  private readonly loggerService = inject(LoggerService);
  private viewContainerRef?: ViewContainerRef;

  /** The place in which they appear. */
  registerViewContainerRef(viewContainerRef: ViewContainerRef): void {
    this.viewContainerRef = viewContainerRef;
  }

  showPixel(pixelSource: string): void {
    if (!this.viewContainerRef) return this.loggerService.error('No ViewContainerRef set for displaying the pixel!');
    const pixel = this.viewContainerRef.createComponent(PixelComponent);
    pixel.setInput('pixelSource', pixelSource);
    setTimeout(() => pixel.destroy(), LIFETIME);
  }
}
