import { sanitizeHtml } from './sanitize-html';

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
