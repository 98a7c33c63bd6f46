import type { PluginListenerHandle } from '@capacitor/core';
import { NgZone } from '@angular/core';
import { Observable } from 'rxjs';

/**
 * The events of a phone plug-in: `pluginEvents(zone, (listener) => App.addListener('pause', listener))`. Plug-ins call
 * back from outside the zone, where what changes would not show.
 */
export function pluginEvents<Event>(
  zone: NgZone,
  addListener: (listener: (event: Event) => void) => Promise<PluginListenerHandle>,
): Observable<Event> {
  return new Observable((subscriber) => {
    const handle = addListener((event) => zone.run(() => subscriber.next(event)));
    handle.catch((error) => subscriber.error(error));
    return () => handle.then((listener) => listener.remove()).catch(() => undefined);
  });
}
