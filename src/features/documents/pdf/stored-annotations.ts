/*
 * Translates between stored XML and the kit's annotations, using the pages for the places on them.
 * read() keeps the element of each annotation under its id, and describe() builds on it, so both
 * have to be called on the same instance for unknown content to last.
 */
import { PdfAnnotationObject, PdfDocumentObject } from '@embedpdf/models';
import { PdfAnnotation } from '../public/pdf/pdf-viewer';
import { fromKitStyles, toolOfAnnotation } from './annotation-tool-adapters';
import { fromXfdf, parseXfdf, subjectOf, toXfdf } from './xfdf';

/** Turns what is stored into annotations of a document, and back. */
export class StoredAnnotations {
  private readonly elements = new Map<string, Element>();

  constructor(private readonly document: PdfDocumentObject) {}

  read(xfdfStrings: readonly string[]): PdfAnnotationObject[] {
    return xfdfStrings.flatMap(parseXfdf).flatMap((element) => {
      // An element without a page attribute counts as on page 0; a page that does not exist drops
      // the element.
      const page = this.document.pages[Number(element.getAttribute('page'))];
      const annotation = page && fromXfdf(element, page);
      if (annotation) this.elements.set(annotation.id, element);
      return annotation ?? [];
    });
  }

  /** Undefined for kinds that are not stored. */
  describe(annotation: PdfAnnotationObject): PdfAnnotation | undefined {
    const page = this.document.pages[annotation.pageIndex];
    // Annotations drawn here have no kept element and get a new one.
    const xfdfString = page && toXfdf(annotation, page, this.elements.get(annotation.id));
    if (!xfdfString) return undefined;
    const { origin, size } = annotation.rect;
    return {
      id: annotation.id,
      pageNumber: annotation.pageIndex + 1,
      subject: subjectOf(annotation),
      tool: toolOfAnnotation(annotation),
      options: fromKitStyles(annotation),
      xfdfString,
      top: origin.y,
      bottom: origin.y + size.height,
    };
  }
}
