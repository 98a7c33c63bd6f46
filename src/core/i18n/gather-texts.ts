import { TextFolders } from './text-folders';
import { TranslationTree, mergeTrees } from './translation-tree';

/**
 * A `require` whose path has a variable part brings all files along that fit, so that the build makes one file of each
 * language in `texts/`.
 */
export type ReadTexts = (path: string) => TranslationTree;

export function gatherTexts(readTexts: ReadTexts): TranslationTree {
  return mergeTrees(
    TextFolders.map((folder) => {
      try {
        return readTexts(folder);
      } catch {
        // Not every area speaks differently to pupils, or in the United Kingdom
        return {};
      }
    }),
  );
}
