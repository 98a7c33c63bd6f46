import { Injectable } from '@angular/core';
import { debounceTime, distinctUntilChanged, map, merge, startWith } from 'rxjs';
import { fromEvents } from '@/core/util/dom-streams';
import { shareReplayWithRefCount } from '@/core/util/stream-operators';

/** Whether the user looks at the app. */
@Injectable({ providedIn: 'root' })
export class AppActiveService {
  readonly isAppActive$ = merge(
    fromEvents(window, ['focus', 'wheel', 'pageshow']).pipe(map(() => true)),
    fromEvents(window, ['blur', 'pagehide', 'offline']).pipe(map(() => false)),
    fromEvents(window, ['online', 'visibilitychange']).pipe(map(() => !document.hidden)),
  ).pipe(
    startWith(true),
    debounceTime(200),
    // The window also loses the focus to a frame inside it, such as an ad
    map((isActive) => isActive || document.activeElement instanceof HTMLIFrameElement),
    distinctUntilChanged(),
    shareReplayWithRefCount(1),
  );
}
