/*
 * Opens a PDF from a blob with a PDFium engine that runs in a worker. The engine's binary is
 * fetched once and its blob address shared by later calls, while each call creates an engine of
 * its own. A locked document leads to asking for passwords until one fits or the user gives up.
 */
import { PdfDocumentObject, PdfEngine, PdfErrorCode, PdfErrorReason, TaskError } from '@embedpdf/models';
import { createPdfiumEngine } from '@embedpdf/engines/pdfium-worker-engine';
import { PdfPasswordRequest } from '../public/pdf/pdf-viewer';

/**
 * The engine belongs to the document; whoever receives both has to destroy it when done.
 */
export interface OpenFile {
  readonly engine: PdfEngine;
  readonly document: PdfDocumentObject;
}

/** The worker takes the address of a blob on every phone, but not everywhere that of one of the app's own files. */
let engineAddress: Promise<string> | undefined;

async function loadEngine(): Promise<string> {
  // Some megabytes, on a bus
  const response = await fetch('assets/pdf/pdfium.wasm', { signal: AbortSignal.timeout(120_000) });
  // A fetch does not reject on a status such as 404.
  if (!response.ok) throw new Error(`The reader of documents did not load: ${response.status}`);
  return URL.createObjectURL(new Blob([await response.arrayBuffer()], { type: 'application/wasm' }));
}

function isTaskError(error: unknown): error is TaskError<PdfErrorReason> {
  return typeof error === 'object' && error !== null && 'reason' in error;
}

export async function openFile(data: Blob, requestPassword: PdfPasswordRequest): Promise<OpenFile | undefined> {
  engineAddress ??= loadEngine();
  // A failed load is forgotten, so that the next call tries again; this one still fails at the
  // await below.
  engineAddress.catch(() => (engineAddress = undefined));
  // Without a fallback font nothing is fetched from outside
  const engine = createPdfiumEngine(await engineAddress, { fontFallback: null });
  let document: PdfDocumentObject | undefined;
  try {
    const content = await data.arrayBuffer();
    // Gives undefined if a password is missing or wrong, and throws on other failures.
    const open = (password: string | undefined) =>
      engine
        .openDocumentBuffer({ id: 'document', content }, { password, normalizeRotation: true })
        .toPromise()
        .catch((error: unknown) => {
          if (!isTaskError(error)) throw error;
          if (error.reason.code === PdfErrorCode.Password) return undefined;
          throw new Error(`No readable document: ${error.reason.message}`);
        });
    document = await open(undefined);
    // The first request says false, the later ones true, so that the user can be told that the
    // password was wrong.
    for (let isRetry = false; !document; isRetry = true) {
      const password = await requestPassword(isRetry);
      if (password === undefined) return undefined;
      document = await open(password);
    }
    return { engine, document };
  } finally {
    // Without a document, after giving up or an error, nobody else could destroy the engine.
    if (!document) engine.destroy();
  }
}
