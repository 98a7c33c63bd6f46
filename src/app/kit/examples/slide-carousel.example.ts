/*
 * Shows a carousel with two slides and a projected button that moves it on. The button reaches the
 * carousel through the template variable #carousel, calls goOn on it and reads isLastSlide to
 * choose between the labels Next and Done.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { SlideCarouselComponent } from '@/ui/widgets/slide-carousel/slide-carousel.component';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-slide-carousel-example',
  imports: [ButtonComponent, ExampleComponent, SlideCarouselComponent],
  template: `
    <app-example name="Slides" usage='<app-slide-carousel [slides]="slides" (finished)="close()">…buttons…'>
      <app-slide-carousel #carousel [slides]="slides">
        <button type="button" uiButton (click)="carousel.goOn()">{{ carousel.isLastSlide() ? 'Done' : 'Next' }}</button>
      </app-slide-carousel>
    </app-example>
  `,
  styles: `
    app-slide-carousel {
      width: 100%;
      height: 460px;
    }
  `,
})
export class SlideCarouselExample {
  /**
   * The index counts from 0 and the picture files from 1: SPACED_REPETITION has index 0 and gets
   * spacedRep_page1.svg, SPACED_REPETITION_2 gets spacedRep_page2.svg. A further name therefore
   * needs a picture with the next number.
   */
  protected readonly slides = ['SPACED_REPETITION', 'SPACED_REPETITION_2'].map((name, index) => ({
    subtitleTranslationKey: `INSTRUCTION_SCREEN.${name}.SUBTITLE`,
    textTranslationKey: `INSTRUCTION_SCREEN.${name}.TEXT`,
    imageSrc: `assets/new-illustrations/spacedRep_page${index + 1}.svg`,
  }));
}
