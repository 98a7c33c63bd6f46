/** A storage area that never fails: what the browser refuses to keep stays for as long as the page is open. */
export class LenientStorage implements Storage {
  private readonly refused = new Map<string, string>();

  /** Without an area, everything is refused. */
  constructor(private readonly area?: Storage) {}

  get length(): number {
    return this.keys().length;
  }
  key(index: number): string | null {
    return this.keys()[index] ?? null;
  }
  getItem(key: string): string | null {
    return this.refused.get(key) ?? this.area?.getItem(key) ?? null;
  }
  setItem(key: string, value: string): void {
    this.refused.set(key, String(value));
    if (!this.area) return;
    try {
      this.area.setItem(key, value);
      this.refused.delete(key);
    } catch {
      // Full
    }
  }
  removeItem(key: string): void {
    this.refused.delete(key);
    this.area?.removeItem(key);
  }
  clear(): void {
    this.refused.clear();
    this.area?.clear();
  }

  private keys(): string[] {
    return [...new Set([...this.refused.keys(), ...Object.keys(this.area ?? {})])];
  }
}

/** For the whole page, other people's code included. A browser that blocks its storage throws at the first look at it. */
export function makeStorageLenient(): void {
  for (const name of ['localStorage', 'sessionStorage'] as const) {
    let area: Storage | undefined;
    try {
      area = window[name];
    } catch {
      // Blocked
    }
    Object.defineProperty(window, name, { configurable: true, value: new LenientStorage(area) });
  }
}
