/*
 * Shows the images of EmoteGif in a row, loading each lazily.
 */
import { Component } from '@angular/core';
import { EmoteGif } from '@/ui/kit/emotes/emote-gif';
import { ExampleComponent } from '../example.component';

@Component({
  selector: 'app-emotes-example',
  imports: [ExampleComponent],
  template: `
    <app-example name="Emotes" usage='<img alt="" [src]="EmoteGif.TROPHY" />'>
      <div>
        @for (emote of emotes; track emote) {
          <img alt="" loading="lazy" width="48" height="48" [src]="emote" />
        }
      </div>
    </app-example>
  `,
})
export class EmotesExample {
  /**
   * Read from EmoteGif itself, so an added emote appears here by itself. The values serve both as
   * image sources and as track keys.
   */
  protected readonly emotes = Object.values(EmoteGif);
}
