/*
 * Draws the pages' pictures on canvases, limiting the memory they take. The whole page is drawn at
 * full sharpness as long as it fits a pixel budget, and more coarsely beyond it. In that case a
 * second canvas on top shows the visible part sharply, once scrolling has paused. Both go through
 * the same helper, which leaves the old picture until the new one is there and cancels requests
 * that are out of date.
 */
import { ImageDataLike, PdfErrorCode, PdfPageObject, PdfTask, Rect, restoreRect } from '@embedpdf/models';
import { useCapability, useDocumentState } from '@embedpdf/core/preact';
import { ScrollPlugin } from '@embedpdf/plugin-scroll';
import { h } from 'preact';
import { useEffect, useRef, useState } from 'preact/hooks';
import { OpenFile } from './open-file';

/** A page magnified in full would take hundreds of megabytes: beyond this many screens it is drawn more coarsely. */
const MAX_SCREENS = 1.2;
/** How long the pages have to stand still before the visible part of such a page is drawn sharply, in milliseconds. */
const STILL_AFTER = 120;

/**
 * Comes from renderPage; the pixel ratio is that of the view's options.
 */
interface PageProperties extends OpenFile {
  readonly page: PdfPageObject;
  /** Pixels of the picture for each of the layout. */
  readonly pixelRatio: number;
}

const useScale = ({ document }: OpenFile) => useDocumentState(document.id)?.scale ?? 1;

/** Draws once the picture is there, and until then leaves what was drawn before. */
function drawInto(canvas: HTMLCanvasElement | null, picture: PdfTask<ImageDataLike>, onDrawn?: () => void): () => void {
  picture.wait(
    ({ data, width, height }) => {
      const context = canvas?.getContext('2d');
      if (!canvas || !context) return;
      // Setting the size clears a canvas, so it happens right before the new picture is put in.
      canvas.width = width;
      canvas.height = height;
      context.putImageData(new ImageData(data as Uint8ClampedArray<ArrayBuffer>, width, height), 0, 0);
      onDrawn?.();
    },
    () => undefined,
  );
  // Serves as the cleanup of the effects, which thus drop a picture still being drawn when another
  // is wanted.
  return () => picture.abort({ code: PdfErrorCode.Cancelled, message: 'No longer on screen' });
}

/** A page without its annotations. */
export function PagePicture(properties: PageProperties) {
  const { engine, document, page, pixelRatio } = properties;
  const canvas = useRef<HTMLCanvasElement>(null);
  const scale = useScale(properties);
  const screen = innerWidth * innerHeight * pixelRatio ** 2;
  // The ratio at which the whole page just fills the budget. A screen of 400 by 800 at ratio 2 has
  // 1,280,000 pixels, so 1,536,000 are allowed. A page of 600 by 800 at scale 2 then gets about
  // 0.89 instead of 2, and needs the visible part; at scale 0.5 it would get 3.58, and 2 is used.
  const fullRatio = Math.sqrt((MAX_SCREENS * screen) / (page.size.width * page.size.height)) / scale;
  useEffect(() => {
    const options = { scaleFactor: scale, dpr: Math.min(pixelRatio, fullRatio), withForms: true };
    return drawInto(canvas.current, engine.renderPageRaw(document, page, options));
  }, [scale]);
  return [
    h('canvas', { ref: canvas, style: { position: 'absolute', width: '100%', height: '100%', pointerEvents: 'none' } }),
    fullRatio < pixelRatio && h(VisiblePart, properties),
  ];
}

function VisiblePart(properties: PageProperties) {
  const { engine, document, page, pixelRatio } = properties;
  const canvas = useRef<HTMLCanvasElement>(null);
  const scale = useScale(properties);
  const part = useVisiblePart(properties, scale);
  // The part that the canvas really holds. It is set after drawing, so the old picture keeps its
  // place while a new part is being prepared.
  const [drawn, setDrawn] = useState<Rect>();
  useEffect(() => {
    if (!part) return undefined;
    const options = { scaleFactor: scale, dpr: pixelRatio, withForms: true };
    const picture = engine.renderPageRectRaw(document, page, part, options);
    return drawInto(canvas.current, picture, () => setDrawn(part));
  }, [part]);
  const { width, height } = page.size;
  // Shares of the page instead of pixels, so that the canvas stays on its spot when the page
  // changes size: 150 of 600 is 25%.
  const style = drawn && {
    left: `${(drawn.origin.x / width) * 100}%`,
    top: `${(drawn.origin.y / height) * 100}%`,
    width: `${(drawn.size.width / width) * 100}%`,
    height: `${(drawn.size.height / height) * 100}%`,
  };
  return h('canvas', { ref: canvas, style: { position: 'absolute', pointerEvents: 'none', ...style } });
}

/** In points of the page; changes once the pages stand still. */
function useVisiblePart({ document, page }: PageProperties, scale: number): Rect | undefined {
  const { provides: scroll } = useCapability<ScrollPlugin>('scroll');
  const [part, setPart] = useState<Rect>();
  useEffect(() => {
    const scope = scroll?.forDocument(document.id);
    // The scroll plugin may not be available at first; the effect runs again when it is.
    if (!scope) return undefined;
    let timer = 0;
    const measure = () => {
      const visible = scope.getMetrics().pageVisibilityMetrics.find(({ pageNumber }) => pageNumber === page.index + 1);
      // While the page is out of sight, the last part is kept.
      if (!visible) return;
      const { pageX, pageY, visibleWidth, visibleHeight } = visible.original;
      const rect = { origin: { x: pageX, y: pageY }, size: { width: visibleWidth, height: visibleHeight } };
      // The metrics describe the page as it lies on screen. After one or three quarter turns a
      // page of 600 by 800 is 800 by 600 there, so the sides are swapped before the rectangle is
      // turned back into the page's own coordinates, which the engine expects.
      const isSideways = page.rotation % 2 === 1;
      const { width, height } = page.size;
      const size = isSideways ? { width: height, height: width } : page.size;
      setPart(restoreRect(size, rect, page.rotation, 1));
    };
    const wait = () => {
      // Each scroll starts the wait over, so a moving page causes no drawing.
      clearTimeout(timer);
      timer = window.setTimeout(measure, STILL_AFTER);
    };
    // Without this, a page that is shown or zoomed without scrolling would stay coarse.
    wait();
    const stop = scope.onScroll(wait);
    return () => {
      clearTimeout(timer);
      stop();
    };
  }, [scroll, scale]);
  return part;
}
