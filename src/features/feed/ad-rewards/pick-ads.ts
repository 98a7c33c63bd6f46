const SESSION_SIZE = 2;

/** Whose turn it is: everybody's before anybody's second, round and round. */
export function pickAds<Ad>(ads: readonly Ad[], start: number): { picked: readonly Ad[]; nextStart: number } {
  if (ads.length <= SESSION_SIZE) return { picked: ads, nextStart: start };
  return {
    picked: [...ads, ...ads].slice(start, start + SESSION_SIZE),
    nextStart: (start + SESSION_SIZE) % ads.length,
  };
}
