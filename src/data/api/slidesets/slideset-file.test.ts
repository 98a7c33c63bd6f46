/*
 * Checks what is derived from a file before its upload, and which files can be read without the
 * server.
 */
import { getSlidesetUploadInfo, isReadableFile } from './slideset-file';

const SLIDES = 'application/vnd.openxmlformats-officedocument.presentationml.presentation';
/**
 * Three type entries but two pages: /Pages must not count, and the space before /Page is optional.
 */
const PAGES = '<< /Type /Pages >> << /Type /Page /Parent 2 0 R >> <</Type/Page/Parent 2 0 R>>';

// The content 'packed' holds no page entry, so its count falls back to 1.
it.each([
  ['Lecture 3.pptx', SLIDES, '', { fileName: 'Lecture 3.pptx', slidesetName: 'Lecture 3', needsConversion: true }],
  ['Scan 01', 'application/pdf', PAGES, { fileName: 'Scan 01.pdf', slidesetName: 'Scan 01', pageCount: 2 }],
  ['a.pdf', 'application/pdf', 'packed', { fileName: 'a.pdf', slidesetName: 'a', pageCount: 1 }],
])('%s is registered by its name, kind and pages', async (name, type, content, expected) => {
  const info = await getSlidesetUploadInfo(new Blob([content], { type }), name);
  expect(info).toMatchObject({ needsConversion: false, pageCount: 1, ...expected });
});

// The name a.pdf.docx contains .pdf but its type rules it out, while an empty type leaves the name
// to decide.
it('reads a document from the chosen file only when that is a PDF', () => {
  const read = (name: string, type: string) => isReadableFile(new Blob([], { type }), name);
  expect([read('a.pdf', 'application/pdf'), read('a.pdf', ''), read('a.pdf.docx', 'application/msword')]).toEqual([
    true,
    true,
    false,
  ]);
});
