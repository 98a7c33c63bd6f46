/** How long a celebration stays on the screen. */
export const CELEBRATION_DURATION_MS = 2000;
