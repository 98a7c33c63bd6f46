import { Component, ElementRef, computed, input, output, signal, viewChild } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

export interface Slide {
  readonly subtitleTranslationKey: string;
  readonly textTranslationKey: string;
  readonly imageSrc: string;
  /** The text is the address. */
  readonly linkTranslationKey?: string;
  readonly linkTextTranslationKey?: string;
}

/** Explains something on a few slides. Fills a modal below its header; the buttons inside it stand at the bottom. */
@Component({
  selector: 'app-slide-carousel',
  imports: [TranslatePipe],
  templateUrl: './slide-carousel.component.html',
  styleUrl: './slide-carousel.component.css',
})
export class SlideCarouselComponent {
  readonly slides = input.required<readonly Slide[]>();
  /** In which direction the user has gone. */
  readonly moved = output<'next' | 'previous'>();
  /** Asked to go on from the last slide. */
  readonly finished = output();

  private readonly carousel = viewChild.required<ElementRef<HTMLElement>>('carousel');
  readonly currentIndex = signal(0);
  readonly isLastSlide = computed(() => this.currentIndex() >= this.slides().length - 1);

  goOn(): void {
    const { scrollLeft, clientWidth } = this.carousel().nativeElement;
    // A second tap while the slides move is not meant for the next one
    if (Math.abs(scrollLeft - this.currentIndex() * clientWidth) > 1) return;
    if (this.isLastSlide()) this.finished.emit();
    else this.carousel().nativeElement.scrollTo({ left: (this.currentIndex() + 1) * clientWidth });
  }

  protected onScroll(): void {
    const { scrollLeft, clientWidth } = this.carousel().nativeElement;
    const index = Math.round(scrollLeft / clientWidth);
    const previous = this.currentIndex();
    if (index === previous) return;
    this.currentIndex.set(index);
    this.moved.emit(index > previous ? 'next' : 'previous');
  }
}
