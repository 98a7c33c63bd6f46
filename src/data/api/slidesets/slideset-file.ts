const ACCEPTED_TYPES = ['.pdf', '.pptx', '.ppt', '.docx', '.doc'];
/** Finds nothing in a file that packs its pages together. */
const PAGE = /\/Type[\s]*\/Page[^s]/g;

/** What the server is told of a file before it gets it. */
export interface SlidesetUploadInfo {
  readonly slidesetName: string;
  readonly fileName: string;
  readonly pageCount: number;
  /** In bytes. */
  readonly fileSize: number;
  readonly md5: string;
  /** Into a PDF, by the server. */
  readonly needsConversion: boolean;
}

const isPdf = ({ type }: Blob) => type.includes('pdf');

export async function getSlidesetUploadInfo(file: Blob, name: string): Promise<SlidesetUploadInfo> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  const { md5 } = await import('@noble/hashes/legacy.js');
  const extension = ACCEPTED_TYPES.find((type) => name.endsWith(type)) ?? '';
  return {
    slidesetName: name.slice(0, name.length - extension.length),
    fileName: isPdf(file) && !name.endsWith('.pdf') ? `${name}.pdf` : name,
    pageCount: Math.max(1, new TextDecoder('latin1').decode(bytes).match(PAGE)?.length ?? 0),
    fileSize: file.size,
    md5: Array.from(md5(bytes), (byte) => byte.toString(16).padStart(2, '0')).join(''),
    needsConversion: !isPdf(file),
  };
}

/** Whether the document can be read from the file itself. */
export function isReadableFile(file: Blob, name: string): boolean {
  return ACCEPTED_TYPES.find((type) => name.includes(type)) === '.pdf' && (!file.type || isPdf(file));
}

/** For analytics. */
export function getDocumentFormat(mimeType: string): string {
  const formats = {
    pptx: ['ms-powerpoint', 'presentationml'],
    docx: ['msword', 'ms-word', 'wordprocessingml'],
    xlsx: ['ms-excel', 'spreadsheetml'],
  };
  const format = Object.entries(formats).find(([, parts]) => parts.some((part) => mimeType.includes(part)));
  return format?.[0] ?? mimeType;
}
