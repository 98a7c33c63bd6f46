/*
 * Sets up the PDF kit with its plugins and renders a document's pages into an element with Preact.
 * Each page is a stack of picture, search hits, text selection and annotations, and a selected
 * annotation gets a small menu to restyle or delete it. The tools, the menu and the plugins are
 * built before the kit has started, so they share a getter for the annotations that works only
 * once the registry is there. The caller receives that registry through a promise.
 */
import { PluginRegistry, createPluginRegistration as use } from '@embedpdf/core';
import { EmbedPDF } from '@embedpdf/core/preact';
import { PdfAnnotationObject } from '@embedpdf/models';
import {
  AnnotationLayer,
  AnnotationPlugin,
  AnnotationPluginPackage,
  AnnotationScope,
  AnnotationSelectionMenuProps,
  LockModeType,
} from '@embedpdf/plugin-annotation/preact';
import { HistoryPluginPackage } from '@embedpdf/plugin-history/preact';
import { InteractionManagerPluginPackage, PagePointerProvider } from '@embedpdf/plugin-interaction-manager/preact';
import { PanPluginPackage } from '@embedpdf/plugin-pan/preact';
import { PageLayout, ScrollPluginPackage, Scroller } from '@embedpdf/plugin-scroll/preact';
import { SearchLayer, SearchPluginPackage } from '@embedpdf/plugin-search/preact';
import { SelectionLayer, SelectionPluginPackage } from '@embedpdf/plugin-selection/preact';
import { Viewport, ViewportPluginPackage } from '@embedpdf/plugin-viewport/preact';
import { ZoomGestureWrapper, ZoomMode, ZoomPluginPackage } from '@embedpdf/plugin-zoom/preact';
import { h, render } from 'preact';
import { EraserTool } from './eraser-tool';
import { FreehandTool } from './freehand-tool';
import { MAX_ZOOM, MIN_ZOOM } from './gestures';
import { OpenFile } from './open-file';
import { PagePicture } from './page-picture';
import { shownPagesPackage } from './shown-pages';

/**
 * Takes a getter instead of the annotations themselves, because the plugins are listed before the
 * registry exists. The freehand tool and the eraser call it while they handle a pointer, not when
 * they are constructed.
 */
function createPlugins(getAnnotations: () => AnnotationScope) {
  // A stroke may begin on another annotation; with the other tools that one is selected, to be changed
  const interaction = { exclusive: true, cursor: 'crosshair', isRotatable: false };
  // Same cursor and rotation as above; only the exclusive claim on the pointer is given up.
  const selecting = { ...interaction, exclusive: false };
  const tools = [
    {
      id: 'freeText',
      interaction: selecting,
      defaults: { contents: '' },
      clickBehavior: { enabled: true, defaultSize: { width: 200, height: 24 }, defaultContent: '' },
    },
    { id: 'ink', interaction, pointerHandler: new FreehandTool(getAnnotations) },
    { id: 'link', categories: ['link'] },
    {
      id: 'square',
      interaction: selecting,
      behavior: { selectAfterCreate: true },
      // A tap beside a rectangle is meant to leave it
      clickBehavior: { enabled: false, defaultSize: { width: 0, height: 0 } },
    },
    { id: 'circle', interaction: selecting },
    { id: 'line', interaction: selecting },
    { id: 'highlight', interaction: { exclusive: true, textSelection: true } },
    {
      id: 'eraser',
      name: 'Eraser',
      // The eraser makes no annotations, so none should be taken for one of its own.
      matchScore: () => 0,
      defaults: {},
      interaction,
      pointerHandler: new EraserTool(getAnnotations),
    },
  ];
  return [
    use(ViewportPluginPackage, { viewportGap: 8 }),
    use(shownPagesPackage),
    use(ScrollPluginPackage, { defaultPageGap: 8 }),
    use(ZoomPluginPackage, { defaultZoomLevel: ZoomMode.FitWidth, minZoom: MIN_ZOOM, maxZoom: MAX_ZOOM }),
    use(InteractionManagerPluginPackage),
    use(PanPluginPackage, { defaultMode: 'never' }),
    use(SearchPluginPackage),
    use(SelectionPluginPackage),
    use(HistoryPluginPackage),
    use(AnnotationPluginPackage, {
      tools,
      selectAfterCreate: false,
      autoOpenLinks: false,
      // Links can be followed, but not moved
      locked: { type: LockModeType.Include, categories: ['link'] },
    }),
  ];
}

/** Turns a page that lies sideways in the file: everything on it is drawn upright. */
const rotations = [
  undefined,
  'rotate(90deg) translateY(-100%)',
  'rotate(180deg) translate(-100%, -100%)',
  'rotate(270deg) translateX(-100%)',
];

/** Of a selected annotation, and its frame. */
const handles = { color: 'var(--clr-background-active-bold)' };

/**
 * The touch-action needs its !important to win over one set inline on the page. With it, fingers
 * scroll the pages natively while only the stylus draws. The menu's button height of 44px also
 * enters into the offset that createMenu uses.
 */
const styles = `
  .pdf-frame {
    height: 100%;
    isolation: isolate;
    background: var(--clr-surface-sunken);
  }
  .pdf-frame.stylus-only .pdf-page {
    touch-action: pan-x pan-y !important;
  }
  .pdf-page {
    background: white;
  }
  .pdf-page [contenteditable='true'] {
    overflow: visible !important;
  }
  .pdf-menu {
    position: absolute;
    display: flex;
    pointer-events: auto;
    background: var(--clr-surface-overlay);
    border: 1px solid var(--clr-border-default);
    border-radius: var(--border-radius-md);
    box-shadow: var(--shadow-menu);
  }
  /* Would lie on what is being written */
  .pdf-page:has([contenteditable='true']) .pdf-menu {
    display: none;
  }
  .pdf-menu-button {
    width: 44px;
    height: 44px;
    border: 0;
    color: var(--clr-text-default);
    background: none;
    font-size: 2rem;
  }
`;

/**
 * What the caller decides about the view. The callback is handed the annotation whose style button
 * was pressed; changing it is left to the caller.
 */
export interface ViewOptions {
  /** Pixels of a page's picture for each of the layout. */
  readonly pixelRatio: number;
  /**
   * Spoken names of the menu's buttons, which show nothing but icons.
   */
  readonly texts: { readonly style: string; readonly delete: string };
  readonly requestStyle: (annotation: PdfAnnotationObject) => void;
}

/** What can be done with a selected annotation. */
const createMenu =
  ({ document }: OpenFile, { texts, requestStyle }: ViewOptions, getAnnotations: () => AnnotationScope) =>
  ({ selected, rect, menuWrapperProps, context }: AnnotationSelectionMenuProps) => {
    // The kit asks for the menu of annotations that are not selected too; null draws nothing for
    // them.
    if (!selected) return null;
    const { object } = context.annotation;
    const button = (icon: string, label: string, onClick: () => void) =>
      h('button', { type: 'button', class: 'pdf-menu-button', 'aria-label': label, onClick }, h('i', { class: icon }));
    // A page that is not found counts as 0 by 0, so that the comparisons below still have numbers
    // to work with.
    const page = document.pages[object.pageIndex]?.size ?? { width: 0, height: 0 };
    // Nothing below the last page, nor beside any, can be reached
    const isLow = object.rect.origin.y + object.rect.size.height > page.height * 0.85;
    // On a page 600 wide and 800 high, an annotation that starts beyond 420 has its menu aligned
    // with its right edge, so that it extends to the left. One that ends below 680 has the menu
    // above it.
    const isRight = object.rect.origin.x > page.width * 0.7;
    // Below, the menu keeps 12px from the annotation; above, the 56px are the button's 44 and the
    // same 12. The computed key sets either right or left, not both, which would fix the menu's
    // width.
    const style = { top: isLow ? '-56px' : `${rect.size.height + 12}px`, [isRight ? 'right' : 'left']: 0 };
    // The wrapper's props come from the kit and have to be passed on, as they place the menu at
    // the annotation; the inner element is then positioned within it.
    return h('div', menuWrapperProps, [
      h('div', { class: 'pdf-menu', style }, [
        button('app-icon-edit', texts.style, () => requestStyle(object)),
        button('app-icon-trash', texts.delete, () => getAnnotations().deleteAnnotation(object.pageIndex, object.id)),
      ]),
    ]);
  };

/** Draws the pages near the screen into the element, and gives what moves them. */
export function renderDocument(host: HTMLElement, file: OpenFile, options: ViewOptions): Promise<PluginRegistry> {
  // The engine must be the one that opened this document, as both are used together for every
  // picture of a page.
  const { engine, document } = file;
  const documentId = document.id;
  let registry: PluginRegistry | undefined;
  // Throws until onInitialized has stored the registry. It looks the plugin up at each call, so
  // callers should call it when they need the annotations and not keep it from being evaluated
  // late.
  const getAnnotations = () => {
    const annotations = registry?.getPlugin<AnnotationPlugin>('annotation')?.provides();
    if (!annotations) throw new Error('The document view has yet to start');
    return annotations.forDocument(documentId);
  };
  const selectionMenu = createMenu(file, options, getAnnotations);

  // Builds one page for the scroller. The order of the children matters: later ones lie on earlier
  // ones, so the picture comes first and the annotations are on top, where they can be touched.
  const renderPage = ({ pageIndex, pageNumber }: PageLayout) => {
    const page = document.pages[pageIndex];
    if (!page) return null;
    const place = { documentId, pageIndex };
    // The page's rotation counts quarter turns and picks the transform. For 1, turning by 90
    // degrees about the top left corner would swing the page out to the left of its place; the
    // shift by its own height brings it back.
    return h(PagePointerProvider, {
      ...place,
      class: 'pdf-page',
      style: {
        transform: rotations[page.rotation],
        transformOrigin: '0 0',
        outline: `1px solid var(--page-frame-${pageNumber}, transparent)`,
      },
      children: [
        h(PagePicture, { engine, document, page, pixelRatio: options.pixelRatio }),
        h(SearchLayer, place),
        h(SelectionLayer, place),
        h(AnnotationLayer, {
          ...place,
          selectionMenu,
          resizeUI: handles,
          vertexUI: handles,
          selectionOutline: handles,
        }),
      ],
    });
  };
  // The kit's own pinch is off because PinchGesture handles two fingers. That class finds the
  // element to stretch by its class name, 'pdf-pages', so the two have to be changed together.
  const pages = () =>
    h(Viewport, {
      documentId,
      style: { boxSizing: 'border-box' },
      children: h(ZoomGestureWrapper, {
        documentId,
        class: 'pdf-pages',
        enablePinch: false,
        children: h(Scroller, { documentId, renderPage }),
      }),
    });
  // Settles when the kit reports that it is initialized, which comes after this first render.
  return new Promise((resolve) => {
    render(
      [
        h('style', null, styles),
        h(EmbedPDF, {
          engine,
          plugins: createPlugins(getAnnotations),
          onInitialized: async (created) => {
            // Stored before the promise resolves, so that the getter works by the time the caller
            // goes on.
            registry = created;
            resolve(created);
          },
          // Without an active document there is nothing to lay out yet. The layers still take the
          // id of the file passed in, not that of the active document.
          children: ({ activeDocument }) => (activeDocument ? pages() : null),
        }),
      ],
      host,
    );
  });
}
