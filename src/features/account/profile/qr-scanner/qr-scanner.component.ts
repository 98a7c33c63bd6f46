import { Component, DestroyRef, ElementRef, afterNextRender, inject, output, viewChild } from '@angular/core';
import { QRCanvas, QRCamera, rearCamera } from 'qr/dom.js';

/** In milliseconds: often enough for a hand that holds still, and cool enough for the phone. */
const PAUSE = 150;

/** Shows what the camera sees and reads QR codes in it, as long as it is on the page. */
@Component({
  selector: 'app-qr-scanner',
  template: '<video #video autoplay playsinline [muted]="true"></video>',
  styles: `
    :host,
    video {
      display: block;
      width: 100%;
      height: 100%;
    }
    video {
      object-fit: cover;
    }
  `,
})
export class QrScannerComponent {
  /** The camera runs. */
  readonly scanningStarted = output();
  /** The text of a code, again and again while the camera sees it. */
  readonly scanSuccess = output<string>();
  readonly scanError = output();

  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    afterNextRender(() => void this.scan());
  }

  private async scan(): Promise<void> {
    let camera: QRCamera | undefined;
    try {
      camera = await rearCamera(this.video().nativeElement);
      if (!this.destroyRef.destroyed) this.scanningStarted.emit();
      const canvas = new QRCanvas({}, { cropToSquare: true, async: true });
      while (!this.destroyRef.destroyed) {
        const text = await camera.readFrame(canvas, true);
        if (typeof text === 'string' && !this.destroyRef.destroyed) this.scanSuccess.emit(text);
        await new Promise((resolve) => setTimeout(resolve, PAUSE));
      }
    } catch {
      if (!this.destroyRef.destroyed) this.scanError.emit();
    } finally {
      camera?.stop();
    }
  }
}
