/*
 * Presents a stub modal that closes with null and checks what the callbacks, the stream and the
 * log of events receive.
 */
import { firstValueFrom } from 'rxjs';
import { presentModalAsObservable } from './overlay-presentation';

it('gives the callbacks the fallback for missing data, the stream the data itself, and resolves at the chosen end', async () => {
  const events: string[] = [];
  const modal = {
    present: async () => events.push('presented'),
    onWillDismiss: async () => ({ data: null }),
    // Settles in a later task than onWillDismiss, which keeps the two ends apart.
    onDidDismiss: () => new Promise((resolve) => setTimeout(() => resolve({ data: null }))),
    classList: { add: () => undefined },
  };
  const result = await firstValueFrom(
    presentModalAsObservable<string | null>(async () => modal as unknown as HTMLIonModalElement, {
      onWillDismiss: (data) => events.push(`starts to close: ${data}`),
      onDidDismiss: (data) => events.push(`closed: ${data}`),
      resolveOn: 'didDismiss',
      fallbackValue: 'nothing',
    }),
  );
  // Sorted, so the order of the events is not checked here.
  expect(events.sort()).toEqual(['closed: nothing', 'presented', 'starts to close: nothing']);
  // The fallback reaches the callbacks alone; the stream passes the null on.
  expect(result).toBeNull();
});
