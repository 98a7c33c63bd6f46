/** The styles in which the AI explains; the server's names for them. */
export const SmartExplainCustomizationType = {
  SIMPLIFY: 'simplify',
  ELABORATE: 'elaborate',
  METAPHORS: 'explain_with_example',
  POEM: 'explain_with_poem',
  FANTASY_STORY: 'fantasy_story_style',
  VIDEO_GAME_DIALOG: 'video_game_style',
  HUMOR: 'humor_style',
} as const;
/**
 * The union of the values, not of the keys: 'explain_with_example' belongs to it, 'METAPHORS' does
 * not.
 */
export type SmartExplainCustomizationType =
  (typeof SmartExplainCustomizationType)[keyof typeof SmartExplainCustomizationType];

export interface SmartExplainCustomization {
  readonly action: SmartExplainCustomizationType;
  readonly color: string;
  readonly icon: string;
  readonly labelKey: string;
}

/**
 * Takes the key instead of the value because the label is built from it: 'POEM' gives the action
 * 'explain_with_poem' and the label key 'SMART_EXPLAIN.CUSTOMIZATIONS.POEM'. Renaming a key
 * therefore also changes which translation is looked up.
 */
function customization(
  name: keyof typeof SmartExplainCustomizationType,
  color: string,
  icon: string,
): SmartExplainCustomization {
  const labelKey = `SMART_EXPLAIN.CUSTOMIZATIONS.${name}`;
  return { action: SmartExplainCustomizationType[name], color, icon, labelKey };
}

/** One tap away. */
export const actionButtons = [
  customization('SIMPLIFY', 'denim', 'app-icon-simplify'),
  customization('ELABORATE', 'denim', 'app-icon-elaborate'),
];
/** In a sheet of their own. */
export const moreActionButtons = [
  customization('METAPHORS', 'orange', 'app-icon-metaphors'),
  customization('POEM', 'pink', 'app-icon-poem'),
  customization('FANTASY_STORY', 'violet', 'app-icon-fantasy-story'),
  customization('VIDEO_GAME_DIALOG', 'teal', 'app-icon-video-game'),
  customization('HUMOR', 'purple', 'app-icon-humor'),
];

/**
 * Compares with the server's name, so 'humor_style' finds an entry and 'HUMOR' does not. Gives
 * undefined for undefined, and for a style that stands in neither list.
 */
export function findCustomization(type: string | undefined): SmartExplainCustomization | undefined {
  return [...actionButtons, ...moreActionButtons].find(({ action }) => action === type);
}
