interface Formula {
  readonly display: boolean;
  readonly start: { readonly node: Node };
}
export interface TypesetterOutput {
  /** Of the text around formulas, by their parent: first for those in a line, then for those on a line of their own. */
  getMetricMaps(document: { readonly math: Iterable<Formula> }): Map<Node, unknown>[];
  getMetricsFor(parent: Node, display: boolean): unknown;
}

/**
 * The typesetter measures the text around each formula, for which the browser lays out the page every time. What has
 * the same font and width has the same measures.
 */
export function rememberMetrics(output: TypesetterOutput): void {
  const known = new Map<string, unknown>();
  output.getMetricMaps = ({ math }) => {
    const maps = [new Map<Node, unknown>(), new Map<Node, unknown>()];
    for (const { display, start } of math) {
      const parent = start.node.parentElement;
      if (!parent) continue;
      const { fontFamily, fontSize } = getComputedStyle(parent);
      const key = [fontFamily, fontSize, parent.closest('[appLatexRenderer]')?.clientWidth, display].join();
      if (!known.has(key)) known.set(key, output.getMetricsFor(parent, display));
      maps[display ? 1 : 0]!.set(parent, known.get(key));
    }
    return maps;
  };
}
