/*
 * Runs searches over small pieces of HTML and compares what gets marked, with square brackets in
 * place of the highlight spans.
 */
import { highlightWords } from './highlight-words';

// `c++` loses its plus signs, so every c is marked; `.*` loses everything and leaves the HTML as
// it was.
it.each([
  ['<p class="cell">Eine Zelle</p>', 'ZELL', '<p class="cell">Eine [Zell]e</p>'],
  ['<b class="cell">cells, Cell</b>', 'cell', '<b class="cell">[cell]s, [Cell]</b>'],
  ['a&nbsp;n &amp; m', 'n', 'a&nbsp;[n] &amp; m'],
  ['C ist nicht C++', 'c++', '[C] ist ni[c]ht [C]++'],
  ['a | b', '|', 'a [|] b'],
  ['a | b', '.*', 'a | b'],
  [
    String.raw`x, \(x^2\), $$x$$ \begin{align}x\end{align} <math><mi>x</mi></math> x`,
    'x',
    String.raw`[x], \(x^2\), $$x$$ \begin{align}x\end{align} <math><mi>x</mi></math> [x]`,
  ],
])('in "%s" the search for "%s" marks "%s"', (html, searchText, marked) => {
  const result = highlightWords(html, searchText);
  expect(result.replace(/<span class="flashcard-preview-highlight">(.*?)<\/span>/g, '[$1]')).toBe(marked);
});
