import { CheckboxExample } from '../examples/checkbox.example';
import { RadioExample } from '../examples/radio.example';
import type { KitSection } from './kit-section';

export const FormControlsSection: KitSection = {
  name: 'form-controls',
  examples: [CheckboxExample, RadioExample],
};
