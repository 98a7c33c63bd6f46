/*
 * Builds the menus that appear beside a tapped table or image. Two lists describe the commands,
 * and createPopupMenu turns those that suit the tapped element into buttons. A click closes the
 * popup and hands the command with its target to the `choose` callback; calling `run` is left to
 * that callback.
 */
import type { RichtextEditor } from '../public/richtext/richtext-editor.service';

export interface RichtextPopupCommand {
  readonly command: 'customEditSketch' | 'imageCaption' | 'imageRemove' | 'tableColumns' | 'tableRemove' | 'tableRows';
  /** Which of several things the command does. */
  readonly parameter?: string;
  readonly translationKey: string;
  readonly run: (editor: RichtextEditor, target: HTMLElement) => void;
  /**
   * Left out where a command suits every target.
   */
  readonly isOffered?: (target: HTMLElement) => boolean;
}

/**
 * Leaves the target aside: the kit's command gets nothing but its name.
 */
const tableCommand = (name: string) => (editor: RichtextEditor) => void editor.execCommand(name);

/**
 * Each row holds command, parameter, text key and the kit's command. The first becomes "tableRows"
 * with "above", the text "RICHTEXT.ROW_ABOVE" and a call of "tableaddrowbefore".
 */
export const TableCommands: readonly RichtextPopupCommand[] = [
  ['tableRows', 'above', 'ROW_ABOVE', 'tableaddrowbefore'],
  ['tableColumns', 'before', 'COLUMN_BEFORE', 'tableaddcolumnbefore'],
  ['tableRows', 'below', 'ROW_BELOW', 'tableaddrowafter'],
  ['tableColumns', 'after', 'COLUMN_AFTER', 'tableaddcolumnafter'],
  ['tableRows', 'delete', 'ROW_REMOVE', 'tablebinrow'],
  ['tableColumns', 'delete', 'COLUMN_REMOVE', 'tablebincolumn'],
  ['tableRemove', undefined, 'TABLE_REMOVE', 'tablebin'],
].map(([command, parameter, key, kitCommand]) => ({
  command: command as RichtextPopupCommand['command'],
  parameter,
  translationKey: `RICHTEXT.${key}`,
  run: tableCommand(kitCommand!),
}));

export const ImageCommands: readonly RichtextPopupCommand[] = [
  { command: 'imageCaption', translationKey: 'RICHTEXT.IMAGE_CAPTION', run: editCaption },
  {
    command: 'imageRemove',
    translationKey: 'RICHTEXT.IMAGE_REMOVE',
    run: (editor, image) => {
      // The caption goes first, since it is found as the neighbour of the image, which has none
      // once it is removed.
      captionOf(image)?.remove();
      editor.s.removeNode(image);
    },
  },
  {
    command: 'customEditSketch',
    translationKey: 'RICHTEXT.SKETCH_EDIT',
    isOffered: (image) => image.classList.contains('sketch-image'),
    // A page does it: see editSketch$ of the service
    run: () => undefined,
  },
];

/**
 * The menu of one editor, beside whatever was tapped in its text. The kit adds what it is given to what was there before,
 * so that it always gets the same element.
 */
export function createPopupMenu(
  getText: (key: string) => string,
  choose: (command: RichtextPopupCommand, target: HTMLElement) => void,
) {
  // Made once for each call of createPopupMenu and shared by all popups that the returned function
  // describes.
  const menu = document.createElement('div');
  // The caret stays where it is
  menu.addEventListener('mousedown', (event) => event.preventDefault());
  const createButton = (command: RichtextPopupCommand, onClick: () => void) => {
    const button = document.createElement('button');
    button.type = 'button';
    button.textContent = getText(command.translationKey);
    button.addEventListener('click', onClick);
    return button;
  };
  // Called in two steps: first with the commands and class of a kind of popup, then by the kit
  // with the tapped target. The second step replaces class and buttons, so nothing of the popup
  // shown before is left.
  return (commands: readonly RichtextPopupCommand[], className: string) =>
    (_: unknown, target: HTMLElement, close: () => void): HTMLElement => {
      menu.className = `richtext-popup ${className}`;
      const offered = commands.filter(({ isOffered }) => isOffered?.(target) ?? true);
      menu.replaceChildren(
        ...offered.map((command) =>
          createButton(command, () => {
            // Closed before the command runs, as that may remove the very element the popup
            // belongs to.
            close();
            choose(command, target);
          }),
        ),
      );
      return menu;
    };
}

/**
 * Only the element right after the image counts, so the caption of a later image is never taken
 * for this one's. Text between the two is skipped.
 */
function captionOf(image: Element): Element | undefined {
  const next = image.nextElementSibling;
  return next?.matches('.image-caption') ? next : undefined;
}

/** What stands there is selected, and goes with the first letter. */
function editCaption(editor: RichtextEditor, image: HTMLElement): void {
  let caption = captionOf(image);
  if (!caption) {
    // The sign gives the selection below something to hold; an empty span would have nothing to
    // select.
    caption = Object.assign(document.createElement('span'), { className: 'image-caption', textContent: '…' });
    image.after(caption);
  }
  // Focus comes first, so that it can't move the selection that is set next.
  editor.s.focus();
  getSelection()?.selectAllChildren(caption);
}
