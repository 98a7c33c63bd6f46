/*
 * Gathers the French texts of all folders while the module loads.
 */
import { ReadTexts, gatherTexts } from '../gather-texts';

declare const require: ReadTexts;
export const texts = gatherTexts((folder) => require(`../../../${folder}/i18n/fr.json`));
