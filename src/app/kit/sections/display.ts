import { FavoriteIconExample } from '../examples/favorite-icon.example';
import type { KitSection } from './kit-section';

export const DisplaySection: KitSection = {
  name: 'display',
  examples: [FavoriteIconExample],
};
