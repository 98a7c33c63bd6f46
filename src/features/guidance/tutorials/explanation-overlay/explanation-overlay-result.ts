/** How a step ended. */
export const ExplanationOverlayResult = {
  NEXT: 'next',
  BACK: 'back',
  CLOSE: 'close',
  /** By a tap on what the last step explains. */
  CTA: 'cta',
  SCROLLED_BY: 'scrolled_by',
} as const;
export type ExplanationOverlayResult = (typeof ExplanationOverlayResult)[keyof typeof ExplanationOverlayResult];
