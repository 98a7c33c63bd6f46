import { computed, signal } from '@angular/core';

/**
 * The text of a field that shows something stored and is saved when it is left. What is typed stays there until it is
 * stored itself: neither a late answer to an earlier change nor a failure takes it away.
 */
export class EditedValue {
  private readonly typed = signal<string | undefined>(undefined);
  private sent: string | undefined;

  readonly shown = computed(() => this.typed() ?? this.stored());

  constructor(private readonly stored: () => string) {}

  type(text: string): void {
    this.typed.set(text);
  }

  /** Back to what is stored, or on its way. */
  reset(): void {
    this.typed.set(this.sent);
  }

  /** The callback sends a text that is new, and answers whether it is stored now. */
  async save(text: string, send: () => Promise<boolean>): Promise<void> {
    if (this.typed() === undefined) return;
    this.typed.set(text);
    if (text === this.sent) return;
    if (this.sent !== undefined || text !== this.stored()) {
      this.sent = text;
      const isStored = await send();
      if (this.sent === text) this.sent = undefined;
      if (!isStored) return;
    }
    if (this.typed() === text) this.typed.set(undefined);
  }
}
