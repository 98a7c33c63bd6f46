import { EventPriority, TrackedEvent } from '@/core/analytics/analytics-event';

/** Commands that change what the editor shows rather than the text. */
const ViewCommands: readonly string[] = ['fullscreen', 'html', 'linkOpen', 'moreMisc', 'textColor'];

export interface EditorToolbarCommand {
  /** Name of the editor's command; some end in a hyphen and a number. */
  readonly cmd: string;
  readonly param1?: string;
  readonly category: string;
  readonly source: string;
  /** The text field being edited. */
  readonly textfield?: string;
}

/** The event that reports the use of an editor's toolbar. */
export function mapEditorToolbarEvent(command: EditorToolbarCommand): TrackedEvent & { readonly category: string } {
  const { cmd, param1, category, source, textfield } = command;
  const button = cmd.replace(/-\d+/, '');
  return {
    action: ViewCommands.includes(button) ? 'creation_toolbar_view_change' : 'creation_editing_tool_select',
    category,
    priority: EventPriority.LOW,
    properties: { source, button, ...(param1 && { value: param1.trim() }), ...(textfield && { textfield }) },
  };
}
