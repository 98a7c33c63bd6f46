/*
 * Checks that a file cut into base64 texts comes back byte for byte.
 */
import { toBase64Chunks } from './native-mobile-download.service';

it('cuts a large file into texts that give the same bytes when each is decoded on its own', () => {
  const bytes = Uint8Array.from({ length: 1_000_000 }, (_, i) => (i * 31) % 256);
  const chunks = [...toBase64Chunks(bytes.buffer)];
  const decoded = chunks.map((chunk) => Buffer.from(chunk, 'base64'));
  // The length is an exact multiple of the chunk size, so the loop's `<=` yields one more, empty
  // text.
  expect(decoded.map(({ length }) => length)).toEqual([500_000, 500_000, 0]);
  expect(Buffer.concat(decoded).equals(bytes)).toBe(true);
});
