import { InjectionToken } from '@angular/core';
import { HighlightElementInfo } from '@/core/util/element-geometry';

export interface HighlightLayerConfig {
  /** Whether a tap that no highlight takes closes the layer. */
  readonly dismissOnBackdropClick: boolean;
}
export const HighlightLayerConfigData = new InjectionToken<HighlightLayerConfig>('HighlightLayerConfigData');

/** Which corners of a hole are round, and their radius in px. */
export interface HighlightCorners {
  readonly topLeft: boolean;
  readonly topRight: boolean;
  readonly bottomRight: boolean;
  readonly bottomLeft: boolean;
  readonly radius: number;
}
export const DEFAULT_HIGHLIGHT_CORNERS: HighlightCorners = {
  topLeft: true,
  topRight: true,
  bottomRight: true,
  bottomLeft: true,
  radius: 12,
};

/** One element that stays bright. */
export interface HighlightInfo {
  readonly elementInfo: HighlightElementInfo;
  /** A plain rectangle without them. */
  readonly roundedCorners?: HighlightCorners;
  /** By how many px a rounded hole is wider and higher than its element. */
  readonly padding?: number;
  /** A tap inside the element; without it the tap counts as one beside it. */
  readonly onClick?: () => void;
  /** Whether a tap that `onClick` took also closes the layer. */
  readonly dismissOnHighlightClick?: boolean;
}
