// Annotations are stored as elements of XFDF, which other clients read and write too. There, places count in points
// from the lower left corner of the page; in the kit from the upper left corner of what is seen of it.
import {
  PdfAnnotationBorderStyle,
  PdfAnnotationFlagName,
  PdfAnnotationLineEnding,
  PdfAnnotationObject,
  PdfAnnotationSubtype,
  PdfBlendMode,
  PdfPageObject,
  PdfStandardFont,
  PdfTextAlignment,
  PdfVerticalAlignment,
  Position,
  Rect,
} from '@embedpdf/models';

/**
 * By the local names of the elements. It decides which kinds are read and, searched the other way
 * round, which are written, so a kind that is missing here is neither shown nor stored.
 */
const TYPES: Readonly<Record<string, PdfAnnotationSubtype>> = {
  highlight: PdfAnnotationSubtype.HIGHLIGHT,
  underline: PdfAnnotationSubtype.UNDERLINE,
  squiggly: PdfAnnotationSubtype.SQUIGGLY,
  strikeout: PdfAnnotationSubtype.STRIKEOUT,
  ink: PdfAnnotationSubtype.INK,
  square: PdfAnnotationSubtype.SQUARE,
  circle: PdfAnnotationSubtype.CIRCLE,
  line: PdfAnnotationSubtype.LINE,
  freetext: PdfAnnotationSubtype.FREETEXT,
};

/**
 * Needs the same names as TYPES, or subjectOf() falls back to "Annotation".
 */
const SUBJECTS: Readonly<Record<string, string>> = {
  highlight: 'Highlight',
  underline: 'Underline',
  squiggly: 'Squiggly',
  strikeout: 'Strikeout',
  ink: 'Freehand',
  square: 'Rectangle',
  circle: 'Ellipse',
  line: 'Line',
  freetext: 'Text',
};

export const elementNameOf = (annotation: PdfAnnotationObject): string | undefined =>
  Object.keys(TYPES).find((name) => TYPES[name] === annotation.type);

export const subjectOf = (annotation: PdfAnnotationObject): string =>
  annotation.subject || (SUBJECTS[elementNameOf(annotation) ?? ''] ?? 'Annotation');

/** The annotations of a whole document or of a single element; none when it cannot be read. */
export function parseXfdf(xfdfString: string): Element[] {
  const root = new DOMParser().parseFromString(xfdfString, 'application/xml').documentElement;
  // Broken XML makes the parser return a document about the error, whose root is no known kind, so
  // the result is empty instead of an exception.
  if (root.localName !== 'xfdf') return root.localName in TYPES ? [root] : [];
  // Kinds that are not known are still among these; fromXfdf() leaves them out.
  return [...root.children].filter(({ localName }) => localName === 'annots').flatMap(({ children }) => [...children]);
}

/**
 * The strings go in as they are, so each has to be a complete element. Those without a namespace
 * take on that of the root, which does no harm, as reading goes by local names.
 */
export const joinXfdf = (xfdfStrings: readonly string[]): string =>
  `<xfdf xmlns="http://ns.adobe.com/xfdf/" xml:space="preserve"><fields/><annots>${xfdfStrings.join('')}</annots></xfdf>`;

/** Points in the order of the text, which separates numbers by commas, semicolons or blanks. */
const numbersOf = (text: string | null | undefined) =>
  (text ?? '')
    .split(/[,;\s]+/)
    .filter(Boolean)
    .map(Number)
    .filter(Number.isFinite);

/**
 * Three decimals at most, and no zeros at the end: 12.34567 becomes 12.346, and 10 stays 10.
 */
const toText = (value: number) => String(Math.round(value * 1000) / 1000);

/**
 * Needs at least one point, since the minimum of nothing is Infinity. The callers check that
 * before.
 */
function surround(points: readonly Position[]): Rect {
  const xs = points.map(({ x }) => x);
  const ys = points.map(({ y }) => y);
  const origin = { x: Math.min(...xs), y: Math.min(...ys) };
  return { origin, size: { width: Math.max(...xs) - origin.x, height: Math.max(...ys) - origin.y } };
}

/**
 * Upper left, upper right, lower left, lower right: the order in which coords lists the corners of
 * a line of text. Reading and writing both count on four per line.
 */
const cornersOf = ({ origin: { x, y }, size: { width, height } }: Rect): Position[] => [
  { x, y },
  { x: x + width, y },
  { x, y: y + height },
  { x: x + width, y: y + height },
];

/** Where the upper left corner of the page lies in its file. */
const cornerOf = ({ boxes, size }: PdfPageObject) => ({
  left: boxes?.crop.left ?? 0,
  top: boxes?.crop.top ?? size.height,
});

/**
 * Turns the vertical axis round and starts from the visible corner: on a page 800 high, 10,720
 * becomes x = 10 and y = 80. A last number without a partner is dropped.
 */
function pointsOf(text: string | null | undefined, page: PdfPageObject): Position[] {
  const { left, top } = cornerOf(page);
  const numbers = numbersOf(text);
  return Array.from({ length: Math.floor(numbers.length / 2) }, (_, index) => ({
    x: (numbers[2 * index] ?? 0) - left,
    y: top - (numbers[2 * index + 1] ?? 0),
  }));
}

/**
 * Takes parts from 0 to 255. The colour 1 0 0 of an appearance is multiplied by 255 first and
 * gives #ff0000.
 */
const toHex = (parts: readonly number[]) =>
  `#${parts.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')}`;

/** Text on a page that lies sideways in its file is turned, too. XFDF counts to the left, the kit to the right. */
function rotationOf(element: Element, { origin, size }: Rect): Pick<PdfAnnotationObject, 'rotation' | 'unrotatedRect'> {
  // 90 to the left is 270 to the right; without the attribute, 360 % 360 gives 0. Anything but
  // quarter turns is shown upright.
  const rotation = (360 - Number(element.getAttribute('rotation') ?? 0)) % 360;
  if (![90, 180, 270].includes(rotation)) return {};
  // The frame before turning has the same centre, with its sides swapped for 90 and 270. A rect of
  // 100 by 20 at 0,0 becomes 20 by 100 at 40,-40.
  const [width, height] = rotation === 180 ? [size.width, size.height] : [size.height, size.width];
  const [x, y] = [origin.x + (size.width - width) / 2, origin.y + (size.height - height) / 2];
  return { rotation, unrotatedRect: { origin: { x, y }, size: { width, height } } };
}

/** Undefined for kinds that cannot be shown. */
export function fromXfdf(element: Element, page: PdfPageObject): PdfAnnotationObject | undefined {
  const type = TYPES[element.localName];
  // Undefined in place of null, so that ?? can supply the defaults and absent fields stay
  // undefined.
  const read = (name: string) => element.getAttribute(name) ?? undefined;
  // Other people's text must not name anything to load
  const readColor = (name: string) => /^#[\da-f]{6}$/i.exec(read(name) ?? '')?.[0];
  const readText = (name: string) =>
    [...element.children].find(({ localName }) => localName === name)?.textContent ?? undefined;
  const corners = pointsOf(read('rect'), page);
  // The name becomes the id, by which changes find the stored element again; without one the
  // annotation could not be followed. Two corners are the least that make a frame.
  if (type === undefined || !read('name') || corners.length < 2) return undefined;

  // Other flags have no effect here, but toXfdf() leaves the attribute as it was.
  const flags: PdfAnnotationFlagName[] = read('flags')?.split(',').includes('hidden') ? ['print', 'hidden'] : ['print'];
  const base = {
    id: read('name') ?? '',
    pageIndex: page.index,
    rect: surround(corners),
    flags,
    author: read('title'),
    subject: read('subject'),
    contents: readText('contents'),
    opacity: Number(read('opacity') ?? 1),
  };
  const strokeColor = readColor('color');
  const strokeWidth = Number(read('width') ?? 1);
  const isDashed = read('style') === 'dash';
  const shape = {
    ...base,
    color: readColor('interior-color') ?? 'transparent',
    strokeColor: strokeColor ?? 'transparent',
    strokeWidth,
    strokeStyle: isDashed ? PdfAnnotationBorderStyle.DASHED : PdfAnnotationBorderStyle.SOLID,
    strokeDashArray: isDashed ? numbersOf(read('dashes') ?? '3,3') : undefined,
  };

  switch (type) {
    case PdfAnnotationSubtype.HIGHLIGHT:
    case PdfAnnotationSubtype.UNDERLINE:
    case PdfAnnotationSubtype.SQUIGGLY:
    case PdfAnnotationSubtype.STRIKEOUT: {
      const points = pointsOf(read('coords'), page);
      // A line takes four corners. Of nine points, the first eight make two lines and the ninth is
      // ignored.
      if (points.length < 4) return undefined;
      const lines = Array.from({ length: Math.floor(points.length / 4) }, (_, index) =>
        surround(points.slice(4 * index, 4 * index + 4)),
      );
      // Multiplying keeps the text under a highlight readable.
      const blendMode = type === PdfAnnotationSubtype.HIGHLIGHT ? PdfBlendMode.Multiply : undefined;
      // A frame that is not that of the lines would stretch them in the saved file
      return { ...base, type, strokeColor, segmentRects: lines, rect: surround(lines.flatMap(cornersOf)), blendMode };
    }
    case PdfAnnotationSubtype.INK: {
      // Found at any depth and in any namespace, since clients differ in the one they declare.
      const strokes = [...element.getElementsByTagNameNS('*', 'gesture')];
      const inkList = strokes
        .map(({ textContent }) => ({ points: pointsOf(textContent, page) }))
        .filter(({ points }) => points.length > 0);
      // Strokes without a single point are gone by now, and with none left there is nothing to
      // draw.
      if (inkList.length === 0) return undefined;
      return { ...base, type, strokeColor, strokeWidth, inkList };
    }
    case PdfAnnotationSubtype.LINE: {
      const [start] = pointsOf(read('start'), page);
      const [end] = pointsOf(read('end'), page);
      if (!start || !end) return undefined;
      // The head belongs to the start and the tail to the end. A name the kit does not have counts
      // as None.
      const endingOf = (name: string) =>
        PdfAnnotationLineEnding[(read(name) ?? 'None') as keyof typeof PdfAnnotationLineEnding] ??
        PdfAnnotationLineEnding.None;
      return {
        ...shape,
        type,
        linePoints: { start, end },
        lineEndings: { start: endingOf('head'), end: endingOf('tail') },
      };
    }
    case PdfAnnotationSubtype.FREETEXT: {
      const appearance = readText('defaultappearance') ?? '';
      const style = readText('defaultstyle') ?? '';
      // From "1 0 0 rg /Helv 9 Tf" this takes the three parts of the colour, and the search for
      // the size below takes the 9.
      const [, red, green, blue] = /([\d.]+)\s+([\d.]+)\s+([\d.]+)\s+rg/i.exec(appearance) ?? [];
      // The parts are still text here, so a red of "0" counts as present and black is read
      // correctly.
      const fromAppearance = red && toHex([red, green, blue].map((part) => Number(part) * 255));
      const fontSize = /([\d.]+)\s+Tf/.exec(appearance)?.[1] ?? /([\d.]+)pt/.exec(style)?.[1];
      // For colour and size the attributes come first, then what the default style and appearance
      // say, then black and 12. Plain contents go before the rich ones, of which just the text is
      // used. Without a width there is no border, unlike the other shapes, which start from 1.
      return {
        ...base,
        ...rotationOf(element, base.rect),
        type,
        contents: base.contents ?? readText('contents-richtext') ?? '',
        fontColor: readColor('TextColor') ?? /color:\s*(#\w{6})/.exec(style)?.[1] ?? (fromAppearance || '#000000'),
        fontSize: Number(read('FontSize') ?? fontSize ?? 12),
        fontFamily: PdfStandardFont.Helvetica,
        textAlign: PdfTextAlignment.Left,
        verticalAlign: PdfVerticalAlignment.Top,
        // Clients that name the colour of the text draw the frame in the other one, the rest fill the ground with it
        color: readColor('interior-color') ?? (read('TextColor') ? undefined : strokeColor) ?? 'transparent',
        strokeColor: Number(read('width')) > 0 ? strokeColor : undefined,
        strokeWidth: Number(read('width') ?? 0),
      };
    }
    default:
      // Squares and circles, which need nothing beyond the common fields.
      return { ...shape, type } as PdfAnnotationObject;
  }
}

/**
 * The way back from pointsOf(). The separator stands between points; within a point it is always a
 * comma, so ink gives 100,700;130,600.
 */
const toPoints = (points: readonly Position[], page: PdfPageObject, separator = ',') => {
  const { left, top } = cornerOf(page);
  return points.map(({ x, y }) => `${toText(x + left)},${toText(top - y)}`).join(separator);
};

/**
 * Takes the punctuation out of the ISO time and keeps 14 digits, from the year to the second, in
 * UTC.
 */
const toDate = (date: Date) => `D:${date.toISOString().replace(/[-:T]/g, '').slice(0, 14)}Z`;

/**
 * Undefined makes write() remove the attribute, which reading takes for transparent again.
 */
const isVisible = (color: string | undefined) => (color === 'transparent' ? undefined : color);

/** Changes the element from which the annotation once came, since it may carry what only other clients know. */
export function toXfdf(annotation: PdfAnnotationObject, page: PdfPageObject, origin?: Element): string | undefined {
  const name = elementNameOf(annotation);
  if (!name) return undefined;
  // A copy, so that the kept element stays as it was read however often the annotation is
  // described.
  const element =
    (origin?.cloneNode(true) as Element | undefined) ??
    document.implementation.createDocument(null, name).documentElement;
  // Attributes that are not named here stay as they are; undefined removes one.
  const write = (attributes: Readonly<Record<string, string | number | undefined>>) => {
    for (const [attribute, value] of Object.entries(attributes)) {
      if (value === undefined) element.removeAttribute(attribute);
      else element.setAttribute(attribute, String(value));
    }
  };
  // Replaces all children of that name and puts the new one last; without content it just removes
  // them. A list becomes one grandchild per text.
  const writeChild = (child: string, content: string | readonly string[] | undefined, grandchild = '') => {
    for (const old of [...element.children]) if (old.localName === child) old.remove();
    if (content === undefined) return;
    // Created in the namespace of the element, or the child would be written with a different one
    // and other clients might not find it.
    const create = (tag: string) => element.ownerDocument.createElementNS(element.namespaceURI, tag);
    const added = create(child);
    if (typeof content === 'string') added.textContent = content;
    else for (const text of content) added.appendChild(create(grandchild)).textContent = text;
    element.append(added);
  };

  const { x, y } = annotation.rect.origin;
  const { width, height } = annotation.rect.size;
  const now = toDate(new Date());
  // The lower left corner comes first, then the upper right: a frame of 100 by 30 at 10,80 on a
  // page 800 high gives 10,690,110,720. The date is new on each call, so two descriptions of an
  // unchanged annotation can differ, while the first creation date stays.
  write({
    page: page.index,
    rect: toPoints(
      [
        { x, y: y + height },
        { x: x + width, y },
      ],
      page,
    ),
    name: annotation.id,
    subject: subjectOf(annotation),
    flags: element.getAttribute('flags') ?? 'print',
    date: now,
    creationdate: element.getAttribute('creationdate') ?? now,
  });
  // How it once looked
  writeChild('appearance', undefined);
  if (annotation.contents) writeChild('contents', annotation.contents);
  // An opacity of 1 is what reading assumes, so it is left out. The checks with "in" spare
  // attributes for which this kind of annotation has no field.
  if ('opacity' in annotation) write({ opacity: annotation.opacity === 1 ? undefined : annotation.opacity });
  if ('strokeColor' in annotation) write({ color: isVisible(annotation.strokeColor) });
  if ('strokeWidth' in annotation) write({ width: annotation.strokeWidth });

  switch (annotation.type) {
    case PdfAnnotationSubtype.HIGHLIGHT:
    case PdfAnnotationSubtype.UNDERLINE:
    case PdfAnnotationSubtype.SQUIGGLY:
    case PdfAnnotationSubtype.STRIKEOUT:
      write({ coords: toPoints(annotation.segmentRects.flatMap(cornersOf), page) });
      break;
    case PdfAnnotationSubtype.INK:
      // One gesture for each stroke, all rewritten, since moving the annotation changes every
      // point.
      writeChild(
        'inklist',
        annotation.inkList.map(({ points }) => toPoints(points, page, ';')),
        'gesture',
      );
      break;
    case PdfAnnotationSubtype.SQUARE:
    case PdfAnnotationSubtype.CIRCLE:
      write({ 'interior-color': isVisible(annotation.color) });
      break;
    case PdfAnnotationSubtype.LINE:
      write({
        start: toPoints([annotation.linePoints.start], page),
        end: toPoints([annotation.linePoints.end], page),
      });
      break;
    case PdfAnnotationSubtype.FREETEXT: {
      const { fontColor, fontSize, color } = annotation;
      // Needs a colour of six digits: #FA3256 is 250, 50 and 86, and divided by 255 gives 0.98
      // 0.196 0.337.
      const parts = [1, 3, 5].map((start) => toText(parseInt(fontColor.slice(start, start + 2), 16) / 255));
      write({ TextColor: fontColor, FontSize: fontSize, 'interior-color': isVisible(color) });
      // Replaces the colour written above. Text with a filled ground and no border would otherwise
      // lose the colour attribute it was stored with.
      write({ color: isVisible(annotation.strokeColor) ?? isVisible(color) });
      // Undoes rotationOf(): 270 to the right is written as 90, and upright text has no attribute.
      write({ rotation: annotation.rotation ? 360 - annotation.rotation : undefined });
      // It would still hold the words and styles from before the change.
      writeChild('contents-richtext', undefined);
      // The same form that fromXfdf() searches, for clients that do not read TextColor and
      // FontSize.
      writeChild('defaultappearance', `${parts.join(' ')} rg /Helv ${fontSize} Tf`);
      writeChild('defaultstyle', `font: Helvetica ${fontSize}pt; color: ${fontColor}`);
      break;
    }
  }
  return new XMLSerializer().serializeToString(element);
}
