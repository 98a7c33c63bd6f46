import { Component, DestroyRef, ElementRef, inject, input, linkedSignal, output, signal } from '@angular/core';
import { sleep } from '@/core/util/functions';

/** In milliseconds: how long the size takes to change, and some more. */
const transitionTimeoutWithBuffer = 300;

/** Hides what stands in it until it is expanded. The screen keeps whether it is. */
@Component({
  selector: 'app-collapsible',
  template: '<ng-content />',
  styleUrl: './collapsible.component.css',
  host: {
    inert: '',
    '[attr.orientation]': 'orientation()',
    '[style.overflow]': "'hidden'",
    '[style.height]': 'height()',
    '[style.width]': 'width()',
  },
})
export class CollapsibleComponent {
  readonly orientation = input<'vertical' | 'horizontal'>('vertical');
  /** Once for each call of `expand`, when the size has changed. */
  readonly expanded = output();

  protected readonly height = signal('0');
  protected readonly width = linkedSignal<string>(() => (this.orientation() === 'vertical' ? '100%' : '0'));
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);

  /** To a size in pixels, or to that of the content; it does not follow when the content grows. */
  async expand(size?: number): Promise<void> {
    if (this.orientation() === 'vertical') this.resize(`${size || this.host.scrollHeight}px`);
    else this.resize('fit-content', size ? `${size}px` : 'auto');
    await sleep(transitionTimeoutWithBuffer);
    if (!this.destroyRef.destroyed) this.expanded.emit();
  }

  collapse(size = 0): void {
    if (this.orientation() === 'vertical') this.resize(`${size}px`);
    else this.resize(`${size}px`, `${size}px`);
  }

  isExpanded(): boolean {
    return parseFloat(this.orientation() === 'vertical' ? this.height() : this.width()) !== 0;
  }

  private resize(height: string, width = this.width()): void {
    this.height.set(height);
    this.width.set(width);
    // At once: on some phones a field gets its keyboard only when it is focused in the same tap
    this.host.inert = !this.isExpanded();
  }
}
