import { FeedbackState } from '@/models/feedback-state';
import { AppColorIds, ColorVariable, PartnerColorIds, SpecialColorIds, colorIdToColorName } from './colors';
import { getCssVariable } from './css-variables';

const partnerIds: readonly number[] = Object.values(PartnerColorIds);
const specialIds: readonly number[] = Object.values(SpecialColorIds);

const FeedbackStateVariables: Readonly<Partial<Record<FeedbackState, ColorVariable>>> = {
  [FeedbackState.BAD]: ColorVariable.FEEDBACK_BAD,
  [FeedbackState.MEDIUM]: ColorVariable.FEEDBACK_MEDIUM,
  [FeedbackState.GOOD]: ColorVariable.FEEDBACK_GOOD,
  [FeedbackState.HIDDEN]: ColorVariable.FEEDBACK_TRASH,
  [FeedbackState.UNRATED]: ColorVariable.FEEDBACK_UNSEEN,
};

/** Top and bottom of the bars that show the learning time. */
const FeedTimeChartColors: readonly string[] = ['#3775ED', '#8E53F0'];

export const ColorUtils = {
  getAppColor: getCssVariable,

  /** Empty for ratings without a colour. */
  getFeedbackStateColorVariable(state: FeedbackState): string {
    return FeedbackStateVariables[state] ?? '';
  },

  /** Brings an id from the backend into the palette. */
  normalizeColorId(id: number | null | undefined, allowSpecial = false): number {
    if (id === null || id === undefined) return 0;
    if (partnerIds.includes(id) || (allowSpecial && specialIds.includes(id))) return id;
    return id % AppColorIds.length;
  },

  /** The name under which the styles know a colour id; a name stays as it is. */
  colorIdToMirelColor(value: number | string | null | undefined, allowSpecial = false): string {
    if (typeof value === 'string' && value) return value;
    return colorIdToColorName(ColorUtils.normalizeColorId(Number(value ?? 0), allowSpecial));
  },

  /** Takes "rgb(…)"; anything else is black. */
  rgbToHex(color: string): string {
    const channels = /^rgb\((\d+),\s*(\d+),\s*(\d+)\)$/.exec(color)?.slice(1) ?? ['0', '0', '0'];
    return `#${channels.map((channel) => Number(channel).toString(16).padStart(2, '0').toUpperCase()).join('')}`;
  },

  getFeedTimeChartColors: (): readonly string[] => FeedTimeChartColors,
};
