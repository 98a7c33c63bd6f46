// Pictures and documents lie in a storage of their own, as the real ones do: whoever has an address may load it, without
// any of the client's headers.
import { createHash } from 'node:crypto';
import type { Account } from './accounts.ts';
import { ApiError, type ApiRequest } from './api.ts';
import { drawAd, readAdVideo } from './content/ads.ts';
import { drawThumbnail, readDocument } from './content/documents.ts';
import { drawLogo } from './content/partners.ts';
import { PICTURES } from './content/pictures.ts';

const uploads = new WeakMap<Account, Map<string, Blob>>();

const sign = (account: Account, name: string) =>
  createHash('sha256').update(`${account.token} ${name}`).digest('hex').slice(0, 16);

/** The complete address that an answer names for a file. */
export function addressOf({ account, baseUrl }: Pick<ApiRequest, 'account' | 'baseUrl'>, name: string): string {
  return `${baseUrl}files/${account.id}/${name}?bucket=quillora-mediafiles&signature=${sign(account, name)}`;
}

/** Where the app itself brings a file, and what it must send along. */
export const uploadFor = ({ account, baseUrl }: Pick<ApiRequest, 'account' | 'baseUrl'>, name: string) => ({
  url: `${baseUrl}files/${account.id}/`,
  fields: { key: name, signature: sign(account, name) },
});

export function takeUpload(account: Account | undefined, name: string, signature: unknown, file: Blob): void {
  if (!account || signature !== sign(account, name)) throw new ApiError(403, { detail: 'The signature is wrong.' });
  keepFile(account, name, file);
}

export function keepFile(account: Account, name: string, file: Blob): void {
  const files = uploads.get(account) ?? new Map<string, Blob>();
  uploads.set(account, files.set(name, file));
}

function readSample(name: string): Blob | undefined {
  const [title = '', ending] = name.split('.');
  if (ending === 'pdf') return readDocument(title);
  if (name === 'ad.webm') return readAdVideo();
  const picture = PICTURES[title] ?? drawAd(title) ?? drawLogo(title) ?? drawThumbnail(title.replace('-thumbnail', ''));
  return picture === undefined ? undefined : new Blob([picture], { type: 'image/svg+xml' });
}

/** What lies at an address. */
export function readFile(account: Account | undefined, name: string, signature: string | null): Blob {
  if (!account || signature !== sign(account, name)) throw new ApiError(403, { detail: 'The signature is wrong.' });
  const file = uploads.get(account)?.get(name) ?? readSample(name);
  if (!file) throw new ApiError(404, { detail: 'Not found.' });
  return file;
}
