/** Puts an element somewhere at once, whatever moves or holds it. */
export function place(element: HTMLElement, style: Keyframe): void {
  for (const animation of element.getAnimations()) animation.cancel();
  Object.assign(element.style, style);
}

/**
 * Moves an element within some milliseconds and answers when it rests: false when it has been placed elsewhere on the
 * way.
 */
export async function animate(element: HTMLElement, from: Keyframe, to: Keyframe, duration: number): Promise<boolean> {
  const animation = element.animate([from, to], {
    duration: orNoMotion(duration),
    easing: 'ease-out',
    fill: 'forwards',
  });
  try {
    await animation.finished;
  } catch {
    return false;
  }
  // What an animation holds outranks every later style
  place(element, to);
  return true;
}

/** Milliseconds of a movement, for people who want to see none. */
export function orNoMotion(duration: number): number {
  return matchMedia('(prefers-reduced-motion: reduce)').matches ? 1 : duration;
}
