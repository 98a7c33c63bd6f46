/*
 * Draws, fills with annotations and saves one open document by handing each job to the engine that
 * opened it. Callers count pages from 1 and the document's list counts from 0; getPage()
 * translates between the two. close() ends the engine, so it has to be the last call.
 */
import { PdfPageObject } from '@embedpdf/models';
import { PdfDocument } from '../public/pdf/pdf-viewer';
import { OpenFile } from './open-file';
import { StoredAnnotations } from './stored-annotations';

export class PdfFile implements PdfDocument {
  protected readonly engine = this.file.engine;
  protected readonly document = this.file.document;
  readonly pageCount = this.document.pageCount;

  protected readonly storedAnnotations = new StoredAnnotations(this.document);

  constructor(private readonly file: OpenFile) {}

  async renderPage(pageNumber: number, box: { readonly width: number; readonly height: number }): Promise<Blob> {
    const page = this.getPage(pageNumber);
    const { width, height } = page.size;
    const isSideways = page.rotation % 2 === 1;
    // An odd number of quarter turns swaps the sides, and the smaller ratio keeps the whole page
    // inside the box. A page of 600 by 800 turned once, in a box of 400 by 300, gives min(400 /
    // 800, 300 / 600) = 0.5.
    const scaleFactor = Math.min(box.width / (isSideways ? height : width), box.height / (isSideways ? width : height));
    const options = { scaleFactor, dpr: 1, withAnnotations: true, withForms: true, rotation: page.rotation };
    return this.engine.renderPage(this.document, page, options).toPromise();
  }

  async importAnnotations(xfdfStrings: readonly string[]): Promise<void> {
    for (const annotation of this.storedAnnotations.read(xfdfStrings)) {
      const page = this.getPage(annotation.pageIndex + 1);
      await this.engine.createPageAnnotation(this.document, page, annotation).toPromise();
    }
  }

  async save(): Promise<ArrayBuffer> {
    return this.engine.saveAsCopy(this.document).toPromise();
  }

  close(): void {
    this.engine.destroy?.();
  }

  protected getPage(pageNumber: number): PdfPageObject {
    // Page 0 looks up index -1, finds nothing and throws below.
    const page = this.document.pages[pageNumber - 1];
    if (!page) throw new Error(`There is no page ${pageNumber}`);
    return page;
  }
}
