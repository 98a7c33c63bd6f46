import { GridExample } from '../examples/grid.example';
import { OfflineDisclaimerExample } from '../examples/offline-disclaimer.example';
import { TooltipExample } from '../examples/tooltip.example';
import type { KitSection } from './kit-section';

export const LayoutSection: KitSection = {
  name: 'layout',
  examples: [GridExample, TooltipExample, OfflineDisclaimerExample],
};
