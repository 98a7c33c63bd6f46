import { MediaExample } from '../examples/media.example';
import { RichTextExample } from '../examples/rich-text.example';
import type { KitSection } from './kit-section';

export const ContentAndMediaSection: KitSection = {
  name: 'content-and-media',
  examples: [RichTextExample, MediaExample],
};
