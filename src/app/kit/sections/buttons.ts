/*
 * Puts the button and colour examples together as one section of the kit page.
 */
import { ButtonExample } from '../examples/button.example';
import { MirelColorExample } from '../examples/mirel-color.example';
import type { KitSection } from './kit-section';

export const ButtonsSection: KitSection = {
  name: 'buttons',
  examples: [ButtonExample, MirelColorExample],
};
