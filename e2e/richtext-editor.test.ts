/*
 * Drives the two rich-text editors of the kit page, one for summaries and one for flashcards, and
 * compares the HTML they store with what is expected, often to the character. A test usually loads
 * HTML through the stored field, works in the editable text as a person would, and reads the same
 * field again. Keyboards that compose words are imitated through the DevTools protocol, pasting
 * through events made in the page.
 */
import type { Page } from '@playwright/test';
import { expect, test } from './journey.ts';

/** As other programs have written it, with what an editor likes to rewrite. */
const ForeignBlocks = [
  '<h2 class="title-big" elementid="1">Zerfall</h2>',
  '<p elementid="1" data-x="a"><b>b</b> <strong>b</strong> <i>i</i> <font color="#ff0000">f</font> &amp; &lt; &nbsp; ü</p>',
  '<p>line<br></p><p></p><div><br></div><center>c</center><pre>a\n  b</pre><hr>',
  '<ul elementid="2"><li>a<ul><li>b</li></ul></li></ul><ol start="3" type="a"><li value="4">x</li></ol>',
  '<img id="12" class="sketch-image" src="data:image/gif;base64,R0lGODlhAQABAAAAACw=" alt="">',
  '<table style="width: 50%;"><colgroup><col></colgroup><thead><tr><th colspan="2">h</th></tr></thead></table>',
  '<math display="block"><mfrac><mi>a</mi><mi>b</mi></mfrac></math><p>\\(a^2\\) $$x_1$$</p>',
  '<svg viewBox="0 0 9 9"><circle r="4"></circle></svg><details open=""><summary>s</summary>text</details>',
  '<my-tag data-a="1">unknown</my-tag><blockquote><p>q</p></blockquote>',
  '<p align="center"><a href="https://a.example" target="_blank">l</a></p>',
];

/**
 * The type picks the editor by its test id, “summary” or “flashcard”; the toolbar and the stored
 * field follow the same pattern.
 */
const textOf = (page: Page, type: string) => page.getByTestId(`${type}-editor`).locator('[contenteditable=true]');

/**
 * Loads HTML into an editor and returns the field that holds it, which also shows what the editor
 * writes back. fill() fires only an input event, so the change event is sent by hand.
 */
async function open(page: Page, type: string, html: string) {
  await page.goto('/kit/content-and-media');
  const stored = page.getByTestId(`${type}-html`);
  await stored.fill(html);
  await stored.dispatchEvent('change');
  return stored;
}

for (const [type, start] of [
  ['summary', '<p elementid="1">Anfang</p>'],
  // Without a block around it, as most cards come
  ['flashcard', 'Anfang: H<sub>2</sub>O &uuml;ber alles'],
] as const) {
  test(`a correction in the text of a ${type} changes nothing beside it, and can be undone`, async ({ page }) => {
    // The corrected word stands in front of all foreign blocks, so any difference further on means
    // that the editor rewrote something nobody touched.
    const foreign = start + ForeignBlocks.join('');
    const stored = await open(page, type, foreign);
    await textOf(page, type).getByText('Anfang').click();
    await page.keyboard.press('Home');
    await page.keyboard.type('Am ');
    // replace() with a string changes the first match only. &uuml; occurs just in the flashcard's
    // start, where it comes back as ü because it stands in the text that was edited; for the
    // summary the second replace finds nothing.
    await expect(stored).toHaveValue(foreign.replace('Anfang', 'Am Anfang').replace('&uuml;', 'ü'));
    await page.keyboard.press('Control+z');
    // Undo has to bring back the source itself, &uuml; included, and not merely a text that looks
    // the same.
    await expect(stored).toHaveValue(foreign);
  });
}

test('a keyboard that proposes words finds them as it left them, also in a text that was emptied', async ({ page }) => {
  const stored = await open(page, 'flashcard', 'x');
  // Compositions are set through the DevTools protocol, which ties this test to Chromium.
  const keyboard = await page.context().newCDPSession(page);
  const text = textOf(page, 'flashcard');
  await text.click();
  // Soft keyboards delete without telling which key it was
  await page.evaluate(() => document.execCommand('selectAll') && document.execCommand('delete'));
  await expect(stored).toHaveValue('');
  for (const part of ['n', 'ne', 'neu']) {
    await keyboard.send('Input.imeSetComposition', {
      text: part,
      selectionStart: part.length,
      selectionEnd: part.length,
    });
    // What is not finished yet counts already: the next tap may save the card
    await expect(stored).toHaveValue(part);
  }
  // Commits the composition: the text replaces the proposed “neu” and is not added to it, so the
  // word must not appear twice. toHaveText ignores the space at the end.
  await keyboard.send('Input.insertText', { text: 'neu ' });
  await expect(text).toHaveText('neu');
});

test('nothing that others wrote runs in an editor, nor what is pasted', async ({ page }) => {
  // The image cannot load, so its onerror would set the title if the handler were still live.
  await open(page, 'summary', `<p>Text</p><img src="x" onerror="document.title = 'hit'">`);
  await textOf(page, 'summary').getByText('Text').click();
  // The event carries a clipboard of its own, so the system's is not needed. Browsers do nothing
  // by themselves for an event made by script: what appears was inserted by the editor's own
  // handler.
  await textOf(page, 'summary').evaluate((element) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', `<b>fett</b><svg onload="document.title = 'hit'"></svg>`);
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  await expect(textOf(page, 'summary').locator('b')).toHaveText('fett');
  // Both elements are still there, the stored image and the pasted drawing. Only their handlers
  // must not have run, which the title shows.
  await expect(textOf(page, 'summary').locator('svg, img')).toHaveCount(2);
  await expect(page).not.toHaveTitle('hit');
});

test('what is pasted into a flashcard stays the text that it was', async ({ page }) => {
  const stored = await open(page, 'flashcard', '');
  const text = textOf(page, 'flashcard');
  await text.click();
  // The first paste offers plain text alone. The second also offers HTML, whose visible text is
  // the same tag written out.
  for (const data of [
    { 'text/plain': '\\(a<b\\) <i>\n' },
    { 'text/plain': '<img src=x onerror=steal()>', 'text/html': '<b>&lt;img src=x onerror=steal()&gt;</b>' },
  ]) {
    await text.evaluate((element, entries) => {
      const clipboardData = new DataTransfer();
      for (const [type, content] of entries) clipboardData.setData(type, content);
      element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
    }, Object.entries(data));
  }
  // Both pastes share one block. The < of a<b and the <i> are escaped, the line break that ended
  // the first paste becomes <br>, and the second adds its tag as readable text without the bold.
  await expect(stored).toHaveValue('<div>\\(a&lt;b\\) &lt;i&gt;<br>&lt;img src=x onerror=steal()&gt;</div>');
});

test('what was raised, and the cells of a table, can be told apart in a flashcard', async ({ page }) => {
  const stored = await open(page, 'flashcard', '');
  const text = textOf(page, 'flashcard');
  await text.click();
  await text.evaluate((element) => {
    const clipboardData = new DataTransfer();
    // The plain text of the same cells reads “H2O” and “10−31 kg”, where the meaning of the raised
    // and lowered digits is lost. The result can therefore not come from the plain text alone.
    const cells = '<td>H<sub>2</sub>O</td><td>10<sup>−31</sup> kg</td><td>am 5<sup>th</sup></td>';
    clipboardData.setData('text/plain', 'H2O\t10−31 kg\tam 5th');
    clipboardData.setData('text/html', `<table><tr>${cells}</tr></table>`);
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  // Lowered and raised digits become Unicode characters: H₂O and 10⁻³¹. The raised “th” stays
  // ordinary letters. Between two cells stands a tab inside an element, whose attributes the
  // pattern leaves open.
  await expect(stored).toHaveValue(/^<div>H₂O<[^>]*>\t<\/span>10⁻³¹ kg<[^>]*>\t<\/span>am 5th<\/div>$/);
});

test('words part at the end of a line, whatever their format, unless somebody wanted it otherwise', async ({
  page,
}) => {
  // This no-break space was put there on purpose and must survive, while the spaces typed below
  // must be stored as ordinary ones. Browsers tend to write &nbsp; for a space typed at the edge
  // of a text.
  const stored = await open(page, 'flashcard', '<div>5&nbsp;<b>kg</b></div>');
  await textOf(page, 'flashcard').click();
  await page.keyboard.press('End');
  const bold = page.getByTestId('flashcard-toolbar').getByRole('button', { name: 'Bold' });
  // The caret stands at the end of the bold “kg”, so the first press switches bold off for what
  // follows, the second on, and the third off again.
  await bold.click();
  await page.keyboard.type(' sind ');
  await bold.click();
  await page.keyboard.type('viel');
  await bold.click();
  await page.keyboard.type(' mehr');
  await expect(stored).toHaveValue('<div>5&nbsp;<strong>kg</strong> sind <strong>viel</strong> mehr</div>');
  // Between two that have been there
  await stored.fill('<div>Das<b>Blatt</b></div>');
  await stored.dispatchEvent('change');
  await textOf(page, 'flashcard').click();
  await page.keyboard.press('Home');
  // Three steps from the start of the line lead behind “Das”, right to the border of the bold
  // word. The space typed there has to land outside <b>.
  for (let i = 0; i < 3; i++) await page.keyboard.press('ArrowRight');
  await page.keyboard.type(' ');
  await expect(stored).toHaveValue('<div>Das <b>Blatt</b></div>');
  // With a keyboard that proposes words
  await stored.fill('');
  await stored.dispatchEvent('change');
  await textOf(page, 'flashcard').click();
  const keyboard = await page.context().newCDPSession(page);
  for (const text of ['Die ', 'Zellatmung ', 'ist']) {
    // Each word starts as a composition of its first letter, “D” for example, which insertText
    // then replaces with “Die ”. Bold is pressed after each word, so only the second one is bold.
    await keyboard.send('Input.imeSetComposition', { text: text[0]!, selectionStart: 1, selectionEnd: 1 });
    await keyboard.send('Input.insertText', { text });
    await bold.click();
  }
  await expect(stored).toHaveValue(/^<div>Die <strong>Zellatmung <\/strong>ist/);
});

test('a block of a summary stays with its element, whatever it becomes', async ({ page }) => {
  const stored = await open(page, 'summary', '<p elementid="5">Eins</p><p elementid="6">Zwei</p>');
  await textOf(page, 'summary').getByText('Eins').click();
  const toolbar = page.getByTestId('summary-toolbar');
  // Each row starts from the result of the one before. The second press on the list button turns
  // the list back into a paragraph, and “Text style” changes nothing in the stored text before
  // “Title” and “Heading” are chosen. The elementid 5 moves along through every form, and the
  // neighbour keeps its 6.
  for (const [name, start] of [
    ['Bulleted list', '<ul elementid="5"><li>Eins</li></ul>'],
    ['Bulleted list', '<p elementid="5">Eins</p>'],
    ['Text style', '<p elementid="5">Eins</p>'],
    ['Title', '<h2 elementid="5" class="title-big">Eins</h2>'],
    ['Heading', '<h3 elementid="5" class="title-medium">Eins</h3>'],
  ] as const) {
    await toolbar.getByRole('button', { name, exact: true }).click();
    await expect(stored).toHaveValue(`${start}<p elementid="6">Zwei</p>`);
  }
});

test('a row of colours gives way to the next, and closes with whatever is tapped beside it', async ({ page }) => {
  const stored = await open(page, 'summary', '<p>Eins <b>zwei</b></p>');
  await textOf(page, 'summary').getByText('zwei').dblclick();
  const toolbar = page.getByTestId('summary-toolbar');
  const colors = toolbar.getByRole('group').getByRole('button');
  await toolbar.getByRole('button', { name: 'Text color' }).click();
  // The counts tell the two rows apart. The locator covers every group in the toolbar, so with
  // both rows open it would find 49 buttons instead of 26 or 23.
  await expect(colors).toHaveCount(26);
  await toolbar.getByRole('button', { name: 'Highlight' }).click();
  await expect(colors).toHaveCount(23);
  await colors.nth(2).click();
  await expect(stored).toHaveValue('<p>Eins <b style="background-color: rgb(255, 214, 0);">zwei</b></p>');
  await expect(colors.nth(2)).toHaveAttribute('aria-pressed', 'true');
  // In the tag of another program
  await toolbar.getByRole('button', { name: 'Bold' }).click();
  await expect(stored).toHaveValue('<p>Eins <span style="background-color: rgb(255, 214, 0);">zwei</span></p>');
  await expect(colors).toHaveCount(0);
});
