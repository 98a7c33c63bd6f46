/*
 * Checks that stored annotations survive the way into the kit and back. The table pairs the XML of
 * another client with what the kit should be given and with the expected tool; each row is read,
 * described and read again. A second test covers what cannot be read and what has to be kept
 * although the kit does not know it.
 */
import { PdfAnnotationObject, PdfDocumentObject, PdfPageObject } from '@embedpdf/models';
import { AnnotationTool } from '../public/pdf/annotation-tool';
import { StoredAnnotations } from './stored-annotations';

const size = { width: 600, height: 800 };
/**
 * Without boxes, the upper left corner of the page lies at 0,800 in the file, so a stored height
 * of 720 becomes y = 80.
 */
const page: PdfPageObject = { index: 0, size, rotation: 0, objectNumber: 1 };
// A page of which only a part is shown
const cropped = { ...page, index: 1, boxes: { media: box(0, 800, 600, 0), crop: box(100, 700, 500, 50) } };
/**
 * On the second page the corner lies at 100,700, that of its crop box. The stored point 130,600
 * therefore becomes x = 30 and y = 100.
 */
const document: PdfDocumentObject = {
  id: 'document',
  pageCount: 2,
  pages: [page, cropped],
  isEncrypted: false,
  isOwnerUnlocked: true,
  permissions: 0,
  normalizedRotation: true,
};

function box(left: number, top: number, right: number, bottom: number) {
  return { left, top, right, bottom };
}

/**
 * In the places of the kit, from the upper left. The stored rect 10,690,110,720 is frame(10, 80,
 * 100, 30): 800 - 720 = 80 from the top and 30 high.
 */
const frame = (x: number, y: number, width: number, height: number) => ({ origin: { x, y }, size: { width, height } });

/** As another client wrote it, what the kit is given, and with which tool its style is changed. */
const stored: readonly (readonly [string, Partial<PdfAnnotationObject>, AnnotationTool | undefined])[] = [
  [
    '<highlight page="0" rect="10,690,110,720" color="#FFC01B" opacity="0.5" coords="10,720,110,720,10,710,110,710,10,700,60,700,10,690,60,690" name="a"/>',
    { rect: frame(10, 80, 100, 30), segmentRects: [frame(10, 80, 100, 10), frame(10, 100, 50, 10)], opacity: 0.5 },
    AnnotationTool.HIGHLIGHT,
  ],
  [
    '<underline page="0" rect="0,0,1,1" color="#FFC01B" coords="10,720,110,720,10,710,110,710" name="a"/>',
    { rect: frame(10, 80, 100, 10), strokeColor: '#FFC01B' },
    AnnotationTool.UNDERLINE,
  ],
  [
    '<strikeout page="0" rect="10,710,110,720" color="#FFC01B" coords="10,720,110,720,10,710,110,710" name="a"/>',
    { segmentRects: [frame(10, 80, 100, 10)] },
    AnnotationTool.STRIKEOUT,
  ],
  [
    '<ink page="1" rect="98,598,132,702" color="#FA3256" width="4" name="a"><inklist><gesture>100,700;130,600</gesture><gesture>110,650;111,651</gesture></inklist></ink>',
    {
      strokeWidth: 4,
      inkList: [
        {
          points: [
            { x: 0, y: 0 },
            { x: 30, y: 100 },
          ],
        },
        {
          points: [
            { x: 10, y: 50 },
            { x: 11, y: 49 },
          ],
        },
      ],
    },
    AnnotationTool.FREEHAND,
  ],
  [
    '<square page="0" rect="10,700,60,750" color="#FA3256" interior-color="#008EFF" width="2.5" name="a"/>',
    { rect: frame(10, 50, 50, 50), strokeColor: '#FA3256', color: '#008EFF', strokeWidth: 2.5 },
    AnnotationTool.RECTANGLE,
  ],
  [
    '<circle page="0" rect="10,700,60,750" color="#FA3256" width="1" style="dash" dashes="2,4" name="a"/>',
    { color: 'transparent', strokeDashArray: [2, 4] },
    AnnotationTool.CIRCLE,
  ],
  [
    '<line page="0" rect="10,700,60,750" color="#FA3256" width="1" start="10,700" end="60,750" tail="OpenArrow" name="a"/>',
    { linePoints: { start: { x: 10, y: 100 }, end: { x: 60, y: 50 } }, lineEndings: { start: 0, end: 4 } },
    AnnotationTool.LINE,
  ],
  [
    '<freetext page="0" rect="10,700,60,750" width="0" TextColor="#FA3256" FontSize="16" name="a"><contents>1 &lt; 2</contents></freetext>',
    { contents: '1 < 2', fontColor: '#FA3256', fontSize: 16, color: 'transparent' },
    AnnotationTool.FREETEXT,
  ],
  [
    '<freetext page="0" rect="10,700,60,750" color="#FFFF00" name="a"><contents>Hi</contents><defaultappearance>1 0 0 rg /Helv 9 Tf</defaultappearance></freetext>',
    { fontColor: '#ff0000', fontSize: 9, color: '#FFFF00' },
    AnnotationTool.FREETEXT,
  ],
];

/**
 * As an object, so that the order in which attributes are written does not matter.
 */
const attributesOf = (xfdfString: string) => {
  const { attributes } = new DOMParser().parseFromString(xfdfString, 'application/xml').documentElement;
  return Object.fromEntries([...attributes].map(({ name, value }) => [name, value]));
};

test.each(stored)('draws what is stored as %s, and stores it in the same way', (xfdfString, expected, tool) => {
  const annotations = new StoredAnnotations(document);
  const [annotation] = annotations.read([xfdfString]);
  // Rows name just the fields that matter to them; others may be there as well.
  expect(annotation).toMatchObject({ id: 'a', ...expected });

  const again = annotations.describe(annotation!)!;
  expect(again.tool).toBe(tool);
  // Read by a new instance that has seen no elements, so the text alone has to carry everything.
  // The subject may differ, since describe() adds one where the stored text had none.
  expect(new StoredAnnotations(document).read([again.xfdfString])).toEqual([{ ...annotation, subject: again.subject }]);
  // The frame of text has to be that of its lines
  expect(attributesOf(again.xfdfString)).toMatchObject({ ...attributesOf(xfdfString), rect: expect.any(String) });
});

test('keeps what only other clients know, and leaves out what cannot be read', () => {
  const annotations = new StoredAnnotations(document);
  const square =
    '<square page="0" rect="10,700,60,750" color="url(https://example.org/)" title="Mia" data-group="7" name="b"><note>x</note></square>';
  // In order: XML that breaks off, a kind that is not known, a page that does not exist, a rect
  // without numbers, and ink without strokes. Just the square can be read.
  const read = annotations.read([
    '<ink page="0"',
    '<stamp page="0" rect="1,1,2,2" name="c"/>',
    '<ink page="9" name="d"/>',
    '<square page="0" rect="a,b,c,d" name="e"/>',
    '<ink page="0" rect="1,1,2,2" name="f"/>',
    square,
  ]);
  // The colour of the square is no hex value and must not come through, so it becomes transparent
  // instead of being passed on.
  expect(read).toMatchObject([{ id: 'b', strokeColor: 'transparent' }]);
  // A frame of 50 by 50 in the upper left corner reaches from 800 down to 750 in the file, hence
  // the rect 0,750,50,800 below.
  const moved = annotations.describe({ ...read[0]!, rect: frame(0, 0, 50, 50) })!;
  // The kit's object has no place for the note, the title survives as author, and the group is
  // unknown to it. Note and group come from the element that read() kept under the id.
  expect(moved.xfdfString).toContain('<note>x</note>');
  expect(attributesOf(moved.xfdfString)).toMatchObject({ rect: '0,750,50,800', title: 'Mia', 'data-group': '7' });
});
