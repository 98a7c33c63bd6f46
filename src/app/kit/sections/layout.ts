/*
 * Collects the examples that arrange or move content, such as grids, tabs, lists, accordions and
 * carousels, into one section of the kit page.
 */
import { AccordionExample } from '../examples/accordion.example';
import { AnimatedHeaderExample } from '../examples/animated-header.example';
import { GridExample } from '../examples/grid.example';
import { ListLayoutExample } from '../examples/list-layout.example';
import { ListStateExample } from '../examples/list-state.example';
import { LongListExample } from '../examples/long-list.example';
import { NavigationTabsExample } from '../examples/navigation-tabs.example';
import { OfflineDisclaimerExample } from '../examples/offline-disclaimer.example';
import { ScrollIntoViewExample } from '../examples/scroll-into-view.example';
import { SlideCarouselExample } from '../examples/slide-carousel.example';
import { TooltipExample } from '../examples/tooltip.example';
import type { KitSection } from './kit-section';

/**
 * The name is also the last part of the section's address, so changing it breaks links to
 * /kit/layout. The order of the array is its own and does not follow the alphabetical imports
 * above.
 */
export const LayoutSection: KitSection = {
  name: 'layout',
  examples: [
    GridExample,
    NavigationTabsExample,
    ListLayoutExample,
    ListStateExample,
    AccordionExample,
    LongListExample,
    TooltipExample,
    AnimatedHeaderExample,
    ScrollIntoViewExample,
    SlideCarouselExample,
    OfflineDisclaimerExample,
  ],
};
