/*
 * Lets the user search a document and step through the matches. Typed text runs through `texts` to
 * the viewer, whose count of matches comes back and sets the position to the first. The buttons
 * move that position and have the viewer show the match. When the component goes, it clears the
 * search in the viewer.
 */
import {
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, switchMap } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IonSearchbar } from '@/ui/ionic/ion-searchbar';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { HideKeyboardOnSearchDirective } from '@/ui/widgets/hide-keyboard-on-search.directive';
import { PdfViewer } from '../public/pdf/pdf-viewer';

/** Finds text in a document. The marks go with it. */
@Component({
  selector: 'app-document-search',
  imports: [HideKeyboardOnSearchDirective, IconButtonComponent, IonSearchbar, TranslatePipe],
  template: `
    <ion-searchbar
      #field
      appHideKeyboardOnSearch
      enterkeyhint="search"
      [debounce]="300"
      [placeholder]="'TABS.SEARCH' | translate"
      (ionInput)="texts.next($event.detail.value ?? '')"
    />
    <output>{{ position() }}</output>
    <button
      uiIconButton
      type="button"
      [attr.aria-label]="'GLOBAL.PREVIOUS' | translate"
      [disabled]="!count()"
      (click)="show(index() - 1)"
    >
      <i class="app-icon-chevron-up" aria-hidden="true"></i>
    </button>
    <button
      uiIconButton
      type="button"
      [attr.aria-label]="'GLOBAL.NEXT' | translate"
      [disabled]="!count()"
      (click)="show(index() + 1)"
    >
      <i class="app-icon-chevron-down" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      padding: var(--spacer-2xs) var(--spacer-sm);
    }
    ion-searchbar {
      flex: 1;
      min-width: 0;
    }
    output {
      flex: none;
      padding-inline-start: var(--spacer-sm);
      color: var(--clr-text-subtle);
      font-size: var(--font-size-body-small);
    }
  `,
  host: { role: 'search' },
})
export class DocumentSearchComponent {
  readonly viewer = input.required<PdfViewer>();

  /**
   * Read as an element, because the focus is set through the native element's own method.
   */
  private readonly field = viewChild.required('field', { read: ElementRef<HTMLIonSearchbarElement> });
  protected readonly texts = new Subject<string>();
  /** Undefined before the first search. */
  protected readonly count = signal<number | undefined>(undefined);
  /**
   * Counts from zero; the display adds one.
   */
  protected readonly index = signal(0);
  protected readonly position = computed(() => {
    const count = this.count();
    // The third of five matches gives "3/5". With no match the `&&` stops at zero and gives "0/0"
    // instead of "1/0".
    return count === undefined ? '' : `${count && this.index() + 1}/${count}`;
  });

  constructor() {
    // The field does not exist before the first rendering, and a required query throws until then.
    afterNextRender(() => void this.field().nativeElement.setFocus());
    // A newer text drops the outcome of the search before it, so a late count cannot replace the
    // current one.
    this.texts
      .pipe(
        switchMap((text) => this.search(text.trim())),
        takeUntilDestroyed(),
      )
      .subscribe((count) => {
        this.count.set(count);
        this.index.set(0);
      });
    // The viewer is read only when the component goes: a required input has no value yet in the
    // constructor.
    inject(DestroyRef).onDestroy(() => this.viewer().clearSearch());
  }

  /** Behind the last one comes the first. */
  protected show(index: number): void {
    const count = this.count() ?? 0;
    // With five matches, -1 becomes 4 and 5 becomes 0. The buttons are disabled while the count is
    // zero or undefined, which keeps the remainder from being NaN.
    this.index.set((index + count) % count);
    this.viewer().showMatch(this.index());
  }

  private async search(text: string): Promise<number | undefined> {
    if (text) return this.viewer().search(text);
    // Without text the old marks go, and undefined leaves the position blank, unlike a search that
    // finds nothing.
    this.viewer().clearSearch();
    return undefined;
  }
}
