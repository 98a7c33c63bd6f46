/** Stands in for an open modal. As the real one does, it says when it opens: until then all taps are ignored. */
export function createFakeModal<Data>({
  willDismiss = Promise.resolve({}),
  didDismiss = willDismiss,
}: {
  readonly willDismiss?: Promise<{ data?: Data }>;
  readonly didDismiss?: Promise<unknown>;
} = {}) {
  const modal = document.createElement('div');
  return Object.assign(modal, {
    present: async () => modal.dispatchEvent(new Event('willPresent')),
    onWillDismiss: () => willDismiss,
    onDidDismiss: () => didDismiss,
  });
}
