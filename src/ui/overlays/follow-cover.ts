import { Observable } from 'rxjs';
import { OVERLAYS } from './overlay-back-button';

/** Whether something lies above the page or overlay that holds the element, each time that an overlay comes or goes. */
export function followCover(element: Element): Observable<boolean> {
  return new Observable((subscriber) => {
    // Where the framework puts them all, the topmost last
    const layers = document.querySelector('ion-app') ?? document.body;
    const observer = new MutationObserver(() => {
      const overlays = [...layers.children].filter((layer) => layer.matches(OVERLAYS));
      subscriber.next(overlays.at(-1) !== (element.closest(OVERLAYS) ?? undefined));
    });
    observer.observe(layers, { childList: true });
    return () => observer.disconnect();
  });
}
