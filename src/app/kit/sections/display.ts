/*
 * Collects the examples of elements that mainly show something, such as badges, icons, progress
 * and toasts, into one section of the kit page.
 */
import { AnimatedToastExample } from '../examples/animated-toast.example';
import { BadgeExample } from '../examples/badge.example';
import { ColoredIconLabelExample } from '../examples/colored-icon-label.example';
import { EmotesExample } from '../examples/emotes.example';
import { FavoriteIconExample } from '../examples/favorite-icon.example';
import { FullscreenExample } from '../examples/fullscreen.example';
import { IconExample } from '../examples/icon.example';
import { LoadingExample } from '../examples/loading.example';
import { PressExample } from '../examples/press.example';
import { ProgressExample } from '../examples/progress.example';
import { ScrollViewExample } from '../examples/scroll-view.example';
import { SyncButtonExample } from '../examples/sync-button.example';
import type { KitSection } from './kit-section';

/**
 * Holds the component classes themselves, not instances, so listing one here creates nothing yet.
 * An import alone does not add an example to the section; it has to stand in this array as well.
 */
export const DisplaySection: KitSection = {
  name: 'display',
  examples: [
    BadgeExample,
    ColoredIconLabelExample,
    IconExample,
    EmotesExample,
    AnimatedToastExample,
    FavoriteIconExample,
    ProgressExample,
    LoadingExample,
    ScrollViewExample,
    SyncButtonExample,
    PressExample,
    FullscreenExample,
  ],
};
