/*
 * Fits the inline height of a textarea to its content. New values and changes of the element's
 * size both lead to a measurement, since another width wraps the text differently. They share one
 * debounce, so a burst of them is measured once, 20 ms after the last.
 */
import { AfterViewInit, DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgControl } from '@angular/forms';
import { debounceTime, distinctUntilChanged, merge } from 'rxjs';
import { fromResizeObserver } from '@/core/util/dom-streams';

/** In milliseconds. */
const TYPING_PAUSE = 20;

/** Lets a field grow with its text up to its `max-height`. */
@Directive({ selector: 'textarea[appTextareaAutosize]', host: { '[style.resize]': "'none'" } })
export class TextareaAutosizeDirective implements AfterViewInit {
  private readonly control = inject(NgControl, { self: true });
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  ngAfterViewInit(): void {
    merge(this.control.valueChanges!.pipe(distinctUntilChanged()), fromResizeObserver(this.host))
      .pipe(debounceTime(TYPING_PAUSE), takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.adjustHeight());
  }

  private adjustHeight(): void {
    const { style } = this.host;
    const previousHeight = style.height;
    // With a height of its own it would never report a smaller one
    style.height = 'auto';
    const { scrollHeight } = this.host;
    // Without a limit the style is 'none', which parses to NaN and so becomes Infinity.
    const maxHeight = parseFloat(getComputedStyle(this.host).maxHeight) || Infinity;
    // With a limit of 120, a content height of 96 gives 96px, while 150 puts the previous height
    // back.
    style.height = scrollHeight <= maxHeight ? `${scrollHeight}px` : previousHeight;
  }
}
