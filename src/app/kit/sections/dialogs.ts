import { CustomDialogExample } from '../examples/custom-dialog.example';
import { KitDialogExample } from '../examples/kit-dialog.example';
import { SheetsExample } from '../examples/sheets.example';
import type { KitSection } from './kit-section';

export const DialogsSection: KitSection = {
  name: 'dialogs',
  examples: [CustomDialogExample, KitDialogExample, SheetsExample],
};
