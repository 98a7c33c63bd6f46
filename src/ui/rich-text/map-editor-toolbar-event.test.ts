/*
 * Checks which action a toolbar command is reported with and which properties come along.
 */
import { mapEditorToolbarEvent } from './map-editor-toolbar-event';

// The number of "bold-2" is cut off and its empty param1 gives no value, while " 30 " is trimmed.
it.each([
  [{ cmd: 'bold-2', param1: '' }, 'creation_editing_tool_select', { button: 'bold' }],
  [{ cmd: 'html-1' }, 'creation_toolbar_view_change', { button: 'html' }],
  [
    { cmd: 'fontSize', param1: ' 30 ', textfield: 'question' },
    'creation_editing_tool_select',
    { button: 'fontSize', value: '30', textfield: 'question' },
  ],
])('the toolbar command %o is reported as %s', (command, action, properties) => {
  const event = mapEditorToolbarEvent({ ...command, category: 'flashcards', source: 'page' });
  expect(event).toMatchObject({ action, category: 'flashcards' });
  expect(event.properties).toEqual({ source: 'page', ...properties });
});
