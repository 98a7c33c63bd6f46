let last: Promise<unknown> = Promise.resolve();

/**
 * Waits for a frame in which nobody else does heavy work, so that the page scrolls and answers taps in between. It
 * begins after the one before was painted: whoever measures the page in it then finds all changes made.
 */
export function ownFrame(): Promise<unknown> {
  return (last = last.then(() => new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)))));
}
