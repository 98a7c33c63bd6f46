import 'jodit/esm/plugins/backspace/backspace.js';
import 'jodit/esm/plugins/bold/bold.js';
import 'jodit/esm/plugins/clipboard/clipboard.js';
import 'jodit/esm/plugins/color/color.js';
import 'jodit/esm/plugins/delete/delete.js';
import 'jodit/esm/plugins/dtd/dtd.js';
import 'jodit/esm/plugins/enter/enter.js';
import 'jodit/esm/plugins/focus/focus.js';
import 'jodit/esm/plugins/format-block/format-block.js';
import 'jodit/esm/plugins/hotkeys/hotkeys.js';
import 'jodit/esm/plugins/image/image.js';
import 'jodit/esm/plugins/inline-popup/inline-popup.js';
import 'jodit/esm/plugins/justify/justify.js';
import 'jodit/esm/plugins/ordered-list/ordered-list.js';
import 'jodit/esm/plugins/paste/paste.js';
import 'jodit/esm/plugins/placeholder/placeholder.js';
import 'jodit/esm/plugins/redo-undo/redo-undo.js';
import 'jodit/esm/plugins/select/select.js';
import 'jodit/esm/plugins/select-cells/select-cells.js';
import 'jodit/esm/plugins/table/table.js';
import 'jodit/esm/plugins/wrap-nodes/wrap-nodes.js';
import { Jodit } from 'jodit/esm/jodit.js';
import * as Modules from 'jodit/esm/modules/index.js';

// The kit looks its own modules up by name
for (const [key, module] of Object.entries(Modules)) {
  const name = (module as { prototype?: { className?(): string } }).prototype?.className?.() ?? key;
  Object.assign(Jodit.modules, { [name]: module });
}

/** The parts of the editor kit that the app uses; its own index brings a third more. Only lazy pages may import it. */
export { Jodit };
