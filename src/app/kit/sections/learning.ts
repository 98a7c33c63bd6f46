/*
 * Makes a section of the flashcard stack example alone.
 */
import { FlashcardStackExample } from '../examples/flashcard-stack.example';
import type { KitSection } from './kit-section';

export const LearningSection: KitSection = { name: 'learning', examples: [FlashcardStackExample] };
