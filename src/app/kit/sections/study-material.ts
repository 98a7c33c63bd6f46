import { ContentGroupExample } from '../examples/content-group.example';
import { FlashcardPreviewExample } from '../examples/flashcard-preview.example';
import { StudysetCardExample } from '../examples/studyset-card.example';
import type { KitSection } from './kit-section';

export const StudyMaterialSection: KitSection = {
  name: 'study-material',
  examples: [StudysetCardExample, ContentGroupExample, FlashcardPreviewExample],
};
