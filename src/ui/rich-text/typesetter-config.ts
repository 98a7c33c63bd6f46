import { TypesetterOutput, rememberMetrics } from './typesetter-metrics';

declare const MathJax: {
  readonly config: { options?: unknown };
  readonly startup: { readonly output: TypesetterOutput; defaultReady(): void };
};

/** Everything comes from the app's own assets, so that formulas also show without a network. */
export const TypesetterConfig = {
  loader: {
    load: ['core', 'input/tex', '[tex]/begingroup', 'input/mml', 'output/svg', 'ui/safe', 'a11y/assistive-mml'],
    paths: { fonts: 'assets/mathjax/fonts' },
  },
  tex: { packages: { '[+]': ['begingroup'] } },
  output: { font: 'mathjax-tex', displayOverflow: 'scroll' },
  startup: {
    typeset: false,
    ready: () => {
      // No links in formulas: the filter for safe ones lets "java script:" with a tab in it through.
      // Set this late, since the part for screen readers adds to earlier options one that nobody knows
      MathJax.config.options = { safeOptions: { allow: { URLs: 'none' } } };
      MathJax.startup.defaultReady();
      rememberMetrics(MathJax.startup.output);
    },
  },
};
