import { PdfErrorCode } from '@embedpdf/models';
import { useDocumentState } from '@embedpdf/core/preact';
import { h } from 'preact';
import { useEffect, useRef } from 'preact/hooks';
import { OpenFile } from './open-file';

interface PagePictureProperties extends OpenFile {
  readonly pageIndex: number;
  readonly pixelRatio: number;
}

/** A page without its annotations. Until it is drawn in a new size, the old picture is stretched. */
export function PagePicture({ engine, document, pageIndex, pixelRatio }: PagePictureProperties) {
  const canvas = useRef<HTMLCanvasElement>(null);
  const scale = useDocumentState(document.id)?.scale ?? 1;
  useEffect(() => {
    const page = document.pages[pageIndex];
    if (!page) return undefined;
    const options = { scaleFactor: scale, dpr: pixelRatio, withForms: true };
    const task = engine.renderPageRaw(document, page, options);
    task.wait(
      ({ data, width, height }) => {
        if (!canvas.current) return;
        canvas.current.width = width;
        canvas.current.height = height;
        canvas.current.getContext('2d')?.putImageData(new ImageData(new Uint8ClampedArray(data), width, height), 0, 0);
      },
      () => undefined,
    );
    return () => task.abort({ code: PdfErrorCode.Cancelled, message: 'No longer on screen' });
  }, [engine, document, pageIndex, scale, pixelRatio]);
  return h('canvas', { ref: canvas, style: { width: '100%', height: '100%', pointerEvents: 'none' } });
}
