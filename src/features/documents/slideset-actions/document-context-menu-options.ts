/*
 * Defines the entries of a document's context menu and the keys by which the chosen one is
 * recognised.
 */
import type { ContextMenuOption } from '@/ui/overlays/context-menu/context-menu.component';

/** What the owner can do with a document. */
export const DocumentActionKey = {
  CHANGE_PRIVACY: 'change_privacy',
  EDIT: 'edit',
  DOWNLOAD: 'download',
  DELETE: 'delete',
} as const;
/**
 * The union of the values above, such as 'edit' or 'delete', so a new key widens the type by
 * itself.
 */
export type DocumentActionKey = (typeof DocumentActionKey)[keyof typeof DocumentActionKey];

/**
 * A new entry also needs a case in handleContextMenuAction, or choosing it does nothing.
 */
export const DocumentContextMenuOptions: readonly ContextMenuOption<DocumentActionKey>[] = [
  { key: DocumentActionKey.CHANGE_PRIVACY, translationKey: 'GLOBAL.CHANGE_PRIVACY', iconClass: 'app-icon-lock' },
  { key: DocumentActionKey.EDIT, translationKey: 'GLOBAL.EDIT', iconClass: 'app-icon-edit' },
  { key: DocumentActionKey.DOWNLOAD, translationKey: 'GLOBAL.DOWNLOAD', iconClass: 'app-icon-download' },
  {
    key: DocumentActionKey.DELETE,
    translationKey: 'GLOBAL.DELETE',
    iconClass: 'app-icon-trash',
    isDestructive: true,
  },
];
