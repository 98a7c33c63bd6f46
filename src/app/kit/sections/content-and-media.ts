/*
 * Groups the examples for showing rich text, editing it and playing media into one section of the
 * kit page.
 */
import { MediaExample } from '../examples/media.example';
import { RichTextExample } from '../examples/rich-text.example';
import { RichtextEditorExample } from '../examples/richtext-editor.example';
import type { KitSection } from './kit-section';

export const ContentAndMediaSection: KitSection = {
  name: 'content-and-media',
  examples: [RichTextExample, RichtextEditorExample, MediaExample],
};
