import type { KitSection } from './kit-section';

export const ListsAndPickersSection: KitSection = {
  name: 'lists-and-pickers',
  examples: [],
};
