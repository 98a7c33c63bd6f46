/*
 * Collects the examples of things that open above the page, such as dialogs, sheets and modals,
 * together with the sheet frame, which is drawn within the page.
 */
import { CustomDialogExample } from '../examples/custom-dialog.example';
import { KitDialogExample } from '../examples/kit-dialog.example';
import { SheetTemplateExample } from '../examples/sheet-template.example';
import { SheetsExample } from '../examples/sheets.example';
import { TryWebModalExample } from '../examples/try-web-modal.example';
import type { KitSection } from './kit-section';

export const DialogsSection: KitSection = {
  name: 'dialogs',
  examples: [CustomDialogExample, KitDialogExample, SheetsExample, SheetTemplateExample, TryWebModalExample],
};
