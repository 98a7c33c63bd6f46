/*
 * Feeds HTML to both sanitisers and compares the resulting strings exactly. The first two tables
 * show what sanitizeHtml keeps and removes for display. The last two are for
 * sanitizeHtmlForEditor, which has to return ordinary markup unchanged, since it is stored again,
 * but still drops scripts and event handlers.
 */
import { sanitizeHtml, sanitizeHtmlForEditor } from './sanitize-html';

// The annotation loses its text along with its tag because of ADD_FORBID_CONTENTS; otherwise the
// source would stand beside the formula. A style without a position keeps its exact spelling.
it.each([
  ['<b class="a" style="color: red">x</b>', '<b class="a" style="color: red">x</b>'],
  ['<img src="capacitor://localhost/a.png">', '<img src="capacitor://localhost/a.png">'],
  ['<img src="blob:http://localhost/1">', '<img src="blob:http://localhost/1">'],
  ['<img src="data:image/png;base64,AA">', '<img src="data:image/png;base64,AA">'],
  ['<math><msqrt><mi>x</mi></msqrt></math>', '<math><msqrt><mi>x</mi></msqrt></math>'],
  [
    '<math><semantics><mi>x</mi><annotation>source</annotation></semantics></math>',
    '<math><semantics><mi>x</mi></semantics></math>',
  ],
])('%s is shown', (html, shown) => {
  expect(sanitizeHtml(html)).toBe(shown);
});

// A removed tag may leave its text: the dialog leaves its x, while script and style leave nothing.
// Removing the position makes the browser write the style anew, hence the semicolon after red. The
// prefix on the id keeps content from matching the id by which LatexRendererService finds its
// script element.
it.each([
  ['<script>steal()</script>', ''],
  ['<img src="x" onerror="steal()">', '<img src="x">'],
  ['<a href="java\tscript:steal()">x</a>', '<a>x</a>'],
  ['<svg><a xlink:href="javascript:steal()"></a></svg>', '<svg><a></a></svg>'],
  ['<iframe src="https://a.example"></iframe>', ''],
  ['<style>body { display: none }</style>', ''],
  ['<form action="https://a.example"><input name="password"></form>', ''],
  ['<p style="position: fixed; color: red">x</p>', '<p style="color: red;">x</p>'],
  ['<p class="cdk-overlay-container ion-page sc-ion-alert-ios-h a">x</p>', '<p class="a">x</p>'],
  ['<dialog open style="width: 200vw">x</dialog>', 'x'],
  ['<p id="typesetter-script">x</p>', '<p id="user-content-typesetter-script">x</p>'],
])('%s does no harm', (html, rest) => {
  expect(sanitizeHtml(html)).toBe(rest);
});

// Much of this would not survive sanitizeHtml, such as the annotation, the iframe and the
// position. FORCE_BODY keeps the comment at the start, and the empty string returns before the
// purifier is called.
it.each([
  '<p elementid="7" data-x="a" name="part"><foo-bar baz="1">x</foo-bar></p>',
  '<math display="block"><semantics><mi>x</mi><annotation encoding="TeX">x</annotation></semantics></math>',
  '<svg viewBox="0 0 1 1"><path d="M0 0"></path></svg>',
  '<iframe src="https://video.example/1" allowfullscreen="" title="a: b"></iframe>',
  '<!-- kept --> <img src="data:image/png;base64,AA" id="3" localid="5" style="position: absolute">',
  '',
])('the editor gets %s as it is stored', (html) => {
  expect(sanitizeHtmlForEditor(html)).toBe(html);
});

// Blanks and control characters are taken out before the scheme is tested, so neither the tab
// inside "javascript" nor the character in front of it hides the scheme. The image loses its name
// because document has a member called querySelector.
it.each([
  ['<script>steal()</script>', ''],
  ['<img src="x" onerror="steal()">', '<img src="x">'],
  ['<svg><animate onbegin="steal()" attributeName="x"></animate></svg>', '<svg></svg>'],
  ['<svg><a xlink:href="java&#9;script:steal()">x</a></svg>', '<svg><a>x</a></svg>'],
  ['<a href="\u0001 JavaScript:steal()">x</a>', '<a>x</a>'],
  ['<iframe srcdoc="<script>steal()</script>"></iframe>', '<iframe></iframe>'],
  ['<iframe src="data:text/html,<script>steal()</script>"></iframe>', '<iframe></iframe>'],
  ['<noscript><p title="</noscript><img src=x onerror=steal()>"></p></noscript>', ''],
  ['<style>body { display: none }</style><ion-modal is-open="true">x</ion-modal>', 'x'],
  ['<img name="querySelector">', '<img>'],
])('nothing in %s runs in the editor', (html, rest) => {
  expect(sanitizeHtmlForEditor(html)).toBe(rest);
});
