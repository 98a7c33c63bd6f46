/*
 * Groups the examples that show study content itself: the study set card, content groups, and
 * flashcards as previews and image thumbnails.
 */
import { ContentGroupExample } from '../examples/content-group.example';
import { FlashcardImageThumbnailsExample } from '../examples/flashcard-image-thumbnails.example';
import { FlashcardPreviewExample } from '../examples/flashcard-preview.example';
import { StudysetCardExample } from '../examples/studyset-card.example';
import type { KitSection } from './kit-section';

export const StudyMaterialSection: KitSection = {
  name: 'study-material',
  examples: [StudysetCardExample, ContentGroupExample, FlashcardPreviewExample, FlashcardImageThumbnailsExample],
};
