/*
 * Groups the examples of fields that a user fills in or switches, from form field and select to
 * checkbox, radio and slide toggle.
 */
import { CheckboxExample } from '../examples/checkbox.example';
import { FormFieldExample } from '../examples/form-field.example';
import { RadioExample } from '../examples/radio.example';
import { SelectExample } from '../examples/select.example';
import { SlideToggleExample } from '../examples/slide-toggle.example';
import type { KitSection } from './kit-section';

export const FormControlsSection: KitSection = {
  name: 'form-controls',
  examples: [FormFieldExample, SelectExample, CheckboxExample, RadioExample, SlideToggleExample],
};
