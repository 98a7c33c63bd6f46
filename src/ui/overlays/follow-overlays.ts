import { Observable } from 'rxjs';

/** Emits at once, and each time an overlay opens or has closed. */
export function followOverlays(): Observable<void> {
  return new Observable((subscriber) => {
    const observer = new MutationObserver(() => subscriber.next());
    // Where the framework puts them all
    observer.observe(document.querySelector('ion-app') ?? document.body, { childList: true });
    subscriber.next();
    return () => observer.disconnect();
  });
}
