import { FavoriteIconExample } from '../examples/favorite-icon.example';
import { LoadingExample } from '../examples/loading.example';
import { ProgressExample } from '../examples/progress.example';
import type { KitSection } from './kit-section';

export const DisplaySection: KitSection = {
  name: 'display',
  examples: [FavoriteIconExample, ProgressExample, LoadingExample],
};
