/** In points, as wide as A4. */
const PAGE_WIDTH = 595;

interface Jpeg {
  readonly bytes: Uint8Array;
  readonly width: number;
  readonly height: number;
  readonly isGrey: boolean;
}

/** One page for each picture, whose bytes go in as they are. */
export function jpegsToPdf(pictures: readonly Uint8Array[]): Blob {
  const file = new PdfWriter();
  // Each picture takes three objects, namely page, content and image, after the catalog (1) and
  // the page tree (2): three pictures have their pages at 3, 6 and 9. These numbers are used
  // before the objects exist, so the order of the addObject() calls below must match them.
  const pageNumbers = pictures.map((_, i) => 3 + 3 * i);
  file.addObject('<< /Type /Catalog /Pages 2 0 R >>');
  file.addObject(
    `<< /Type /Pages /Count ${pictures.length} /Kids [${pageNumbers.map((n) => `${n} 0 R`).join(' ')}] >>`,
  );
  for (const [i, { bytes, width, height, isGrey }] of pictures.map(readJpeg).entries()) {
    const number = pageNumbers[i] ?? 0;
    // Keeps the proportions: 1000 by 1414 pixels give 595 × 1414 / 1000 = 841.33, so 841 points.
    const pageHeight = Math.round((PAGE_WIDTH * height) / width);
    // An image is drawn into a unit square, which `cm` stretches over the whole page.
    const content = `q ${PAGE_WIDTH} 0 0 ${pageHeight} 0 0 cm /I Do Q`;
    file.addObject(
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${PAGE_WIDTH} ${pageHeight}] /Contents ${number + 1} 0 R /Resources << /XObject << /I ${number + 2} 0 R >> >> >>`,
    );
    file.addObject(`<< /Length ${content.length} >> stream\n${content}\nendstream`);
    // DCTDecode lets the PDF reader decode the JPEG itself, so nothing is compressed a second
    // time.
    file.addObject(
      `<< /Type /XObject /Subtype /Image /Width ${width} /Height ${height} /ColorSpace /${isGrey ? 'DeviceGray' : 'DeviceRGB'} /BitsPerComponent 8 /Filter /DCTDecode /Length ${bytes.length} >> stream\n`,
      bytes,
      '\nendstream',
    );
  }
  return file.finish();
}

class PdfWriter {
  private readonly parts: Uint8Array<ArrayBuffer>[] = [];
  private readonly places: number[] = [];
  private length = 0;

  constructor() {
    this.write('%PDF-1.4\n');
  }

  addObject(...parts: readonly (string | Uint8Array)[]): void {
    // The offset must be noted before the object is written, as the xref table points to its first
    // byte.
    this.places.push(this.length);
    this.write(`${this.places.length} 0 obj\n`);
    for (const part of parts) this.write(part);
    this.write('\nendobj\n');
  }

  finish(): Blob {
    const start = this.length;
    // One more than the objects, for the free entry 0.
    const count = this.places.length + 1;
    // Each entry has to be exactly 20 bytes. The first object follows the 9 bytes of the header,
    // so its entry begins with 0000000009.
    const places = this.places.map((place) => `${String(place).padStart(10, '0')} 00000 n \n`).join('');
    this.write(`xref\n0 ${count}\n0000000000 65535 f \n${places}`);
    this.write(`trailer << /Size ${count} /Root 1 0 R >>\nstartxref\n${start}\n%%EOF\n`);
    return new Blob(this.parts, { type: 'application/pdf' });
  }

  private write(part: string | Uint8Array): void {
    // Encoded first, because the offsets count bytes and not characters.
    const bytes = typeof part === 'string' ? new TextEncoder().encode(part) : new Uint8Array(part);
    this.parts.push(bytes);
    this.length += bytes.length;
  }
}

/** Its size stands in the first segment that begins a frame. */
function readJpeg(bytes: Uint8Array): Jpeg {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  // C4, C8 and CC lie in the range but begin no frame.
  const isFrame = (marker: number) => marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker);
  // Starts behind the two bytes of the start marker. The length of a segment includes its own two
  // bytes but not the marker, so a length of 16 moves on by 18.
  for (let i = 2; i + 9 < bytes.length && bytes[i] === 0xff; i += 2 + view.getUint16(i + 2)) {
    if (!isFrame(view.getUint8(i + 1))) continue;
    // After marker and length come one byte of precision, then height, width and the number of
    // components; a single component means grey.
    return { bytes, height: view.getUint16(i + 5), width: view.getUint16(i + 7), isGrey: view.getUint8(i + 9) === 1 };
  }
  throw new Error('The scanner gave a picture that is no JPEG');
}
