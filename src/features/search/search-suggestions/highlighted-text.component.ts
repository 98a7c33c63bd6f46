/*
 * Cuts the text at the matches, whatever their case, and marks the pieces with an odd index.
 */
import { Component, computed, input } from '@angular/core';

/** A text in which all that matches the search stands out. */
@Component({
  selector: 'app-highlighted-text',
  template: `
    @for (piece of pieces(); track $index) {
      <span [class.match]="$odd">{{ piece }}</span>
    }
  `,
  styles: `
    :host(.is-searched) {
      color: var(--clr-text-subtle);
    }
    .match {
      color: var(--clr-text-default);
      font-weight: var(--font-weight-bold);
    }
  `,
  host: { '[class.is-searched]': '!!search()' },
})
export class HighlightedTextComponent {
  readonly text = input.required<string>();
  readonly search = input.required<string>();

  /** Every second one is a match. */
  protected readonly pieces = computed(() => splitByMatches(this.text(), this.search()));
}

export function splitByMatches(text: string, search: string): string[] {
  // Puts a backslash before characters with a meaning in patterns, so "c++" is looked for
  // literally.
  const pattern = search.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');
  // The group in brackets makes split keep the matches. An empty pattern would cut between all
  // letters, hence the single piece.
  return search ? text.split(new RegExp(`(${pattern})`, 'i')) : [text];
}
