/** Properties that a record, such as a subject or a country, may bring along in several languages. */
export const LocalizedPropertyName = {
  NAME: 'name',
  TITLE: 'title',
  SUBTITLE: 'subtitle',
  PLACEHOLDER: 'placeholder',
  TEXT: 'text',
} as const;
/**
 * Shares its name with the constant above, so one import brings both the values and the union of
 * them.
 */
export type LocalizedPropertyName = (typeof LocalizedPropertyName)[keyof typeof LocalizedPropertyName];

/** Texts by language code. */
export type LocalizedTexts = Readonly<Record<string, string>>;

/**
 * Can be called above its declaration only because function declarations are hoisted; as a const
 * arrow function, propertyTest would throw here while the module loads.
 */
const holdsTexts = propertyTest<LocalizedTexts>('object');
export const hasNameLocalized = holdsTexts('nameLocalized');
export const hasTitleLocalized = holdsTexts('titleLocalized');
export const hasSubtitleLocalized = holdsTexts('subtitleLocalized');
export const hasPlaceholderLocalized = holdsTexts('placeholderLocalized');
export const hasTextLocalized = holdsTexts('textLocalized');

const holdsKey = propertyTest<string>('string');
export const hasNameTranslationKey = holdsKey('nameTranslationKey');
export const hasPlaceholderTranslationKey = holdsKey('placeholderTranslationKey');

/**
 * Undefined when the record has no such property or holds null or a plain string there. The last
 * line takes whatever name is left, so a name added to LocalizedPropertyName needs its own branch
 * or it would read textLocalized.
 */
export function localizedTexts(record: unknown, name: LocalizedPropertyName): LocalizedTexts | undefined {
  if (name === 'name') return hasNameLocalized(record) ? record.nameLocalized : undefined;
  if (name === 'title') return hasTitleLocalized(record) ? record.titleLocalized : undefined;
  if (name === 'subtitle') return hasSubtitleLocalized(record) ? record.subtitleLocalized : undefined;
  if (name === 'placeholder') return hasPlaceholderLocalized(record) ? record.placeholderLocalized : undefined;
  return hasTextLocalized(record) ? record.textLocalized : undefined;
}

/** Key of a text that the app itself holds. */
export function localizedTranslationKey(record: unknown, name: LocalizedPropertyName): string | undefined {
  if (name === 'name') return hasNameTranslationKey(record) ? record.nameTranslationKey : undefined;
  if (name === 'placeholder')
    return hasPlaceholderTranslationKey(record) ? record.placeholderTranslationKey : undefined;
  // Titles, subtitles and texts have no key of their own, so a titleTranslationKey on a record
  // would go unread.
  return undefined;
}

/**
 * Takes its arguments in two steps, as TypeScript cannot infer Key from the argument while Value
 * is given by hand.
 */
function propertyTest<Value>(type: 'object' | 'string') {
  return <Key extends string>(key: Key) =>
    (record: unknown): record is Readonly<Record<Key, Value>> => {
      const value = (record as Partial<Record<Key, unknown>> | null | undefined)?.[key];
      // typeof null is 'object', so without the first check { textLocalized: null } would pass as
      // texts. An empty string does pass as a key.
      return value !== null && typeof value === type;
    };
}
