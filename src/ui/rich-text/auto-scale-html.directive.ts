import { Directive, input, linkedSignal } from '@angular/core';

/** Sizes in rem by the weight from which on they no longer hold. */
const FontSizes = [
  { maxWeight: 45, size: 2.55 },
  { maxWeight: 90, size: 2.38 },
  { maxWeight: 360, size: 2.04 },
];
const SMALLEST_SIZE = 1.7;
/** In characters. */
const WEIGHT_OF_LINE = 20;

/** The shorter the text, the larger it is; several texts share the size of the longest. */
@Directive({ selector: '[appAutoScaleHtml]', host: { '[style.font-size.rem]': 'fontSize()' } })
export class AutoScaleHtmlDirective {
  /** Null for a text that has the size of what is around it. */
  readonly appAutoScaleHtml = input<string | readonly string[] | null>();

  protected readonly fontSize = linkedSignal<string | readonly string[] | null | undefined, number | undefined>({
    source: this.appAutoScaleHtml,
    // Without a text it stays as it is
    computation: (html, previous) => {
      if (html === null) return undefined;
      return html?.length ? Math.min(...[html].flat().map(getFontSize)) : previous?.value;
    },
  });
}

function getFontSize(html: string): number {
  // An empty one among several is as small as can be, not as large
  if (!html) return SMALLEST_SIZE;
  const lines = html.match(/<li|<br/g)?.length ?? 0;
  const weight = WEIGHT_OF_LINE * lines + html.replace(/<[^>]+>/g, '').length;
  return FontSizes.find(({ maxWeight }) => weight < maxWeight)?.size ?? SMALLEST_SIZE;
}
