import { Injectable } from '@angular/core';
import { fromEvent } from 'rxjs';

@Injectable({ providedIn: 'root' })
export class ScreenDimensionsService {
  readonly resize$ = fromEvent(window, 'resize');

  /** In pixels, like the height. */
  get screenWidth(): number {
    return window.innerWidth;
  }
  get screenHeight(): number {
    return window.innerHeight;
  }
  /** Text is larger on a tablet. */
  get remToPixelRatio(): number {
    return this.screenWidth >= 600 ? 21 : 17;
  }
}
