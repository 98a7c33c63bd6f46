import { getScrollableParent } from '@/core/util/scrolling';

/** Where somebody reads: the first block in sight, and how far its top is from that of the screen. */
export interface TextPlace {
  readonly index: number;
  readonly top: number;
}

/** Of the text that is shown, to be read or to be written in. */
const blocksOf = (page: Element) =>
  [...page.querySelectorAll('.rich-text-view > *')].filter((block) => block.getClientRects().length);

export function findTextPlace(page: Element): TextPlace | undefined {
  const blocks = blocksOf(page);
  const edge = getScrollableParent(blocks[0])?.getBoundingClientRect().top ?? 0;
  const index = blocks.findIndex((block) => block.getBoundingClientRect().bottom > edge);
  return index < 0 ? undefined : { index, top: blocks[index]!.getBoundingClientRect().top };
}

/** Brings the same block to the same height, and gives it. */
export function goToTextPlace(page: Element, place: TextPlace | undefined): Element | undefined {
  const block = place && blocksOf(page)[place.index];
  if (block) getScrollableParent(block)!.scrollTop += block.getBoundingClientRect().top - place.top;
  return block;
}
