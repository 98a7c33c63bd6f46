/** The strokes of stored sketches count in its points. */
export const PAGE = { width: 595, height: 842 };

export const blankPage = new Blob(
  [
    `%PDF-1.4
1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
2 0 obj <</Type/Pages/Count 1/Kids[3 0 R]>> endobj
3 0 obj <</Type/Page/Parent 2 0 R/MediaBox[0 0 ${PAGE.width} ${PAGE.height}]>> endobj
trailer <</Root 1 0 R>>
%%EOF`,
  ],
  { type: 'application/pdf' },
);
