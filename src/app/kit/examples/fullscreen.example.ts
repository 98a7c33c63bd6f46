/*
 * Shows two full-screen steps inside boxes of fixed height, so that both fit on one page: a
 * branded one with a picture and a working back button, and a scrollable one with an animation.
 */
import { Component, signal } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { FullscreenComponent } from '@/ui/widgets/fullscreen/fullscreen.component';
import { ExampleComponent } from '../example.component';

/**
 * Contents reach their places through bare attributes such as title, content and footer on the
 * projected elements. The second step has no subtitle element and says so with hasSubtitle set to
 * false. Each box needs its own height, as its content is made to fill a screen.
 */
@Component({
  selector: 'app-fullscreen-example',
  imports: [ButtonComponent, ExampleComponent, FullscreenComponent],
  template: `
    <app-example
      name="Full-screen step"
      usage='<app-fullscreen canGoBack headerImageSource="assets/…"><span title>Welcome</span> …</app-fullscreen>'
    >
      <div class="screen">
        <app-fullscreen
          role="group"
          isBranded
          canGoBack
          headerImageSource="assets/illustrations/svgs/group.svg"
          (back)="hasGoneBack.set(true)"
        >
          <span title>Understand it today, know it tomorrow</span>
          <span subtitle>{{ hasGoneBack() ? 'Was that too fast?' : 'Shall we start?' }}</span>
          <p content>Choose a few subjects. You can change them at any time.</p>
          <button footer uiButton type="button">Create a free account</button>
        </app-fullscreen>
      </div>
      <div class="screen">
        <app-fullscreen
          role="group"
          scrollable
          canGoBack
          headerAnimationSrc="assets/animations/webapp_overview.json"
          [showHeaderCircle]="false"
          [hasSubtitle]="false"
        >
          <span title>Wahrscheinlichkeitsverteilungen auf dem Laptop</span>
          <p content>An animation in place of the picture, and no arc.</p>
          <button footer uiButton type="button">Continue</button>
        </app-fullscreen>
      </div>
    </app-example>
  `,
  styles: `
    .screen {
      width: 100%;
      height: 800px;
      outline: 1px solid var(--clr-border-default);
    }
  `,
})
export class FullscreenExample {
  /**
   * Switches the first subtitle from "Shall we start?" to "Was that too fast?". Nothing sets it
   * back, so further clicks on back change nothing.
   */
  protected readonly hasGoneBack = signal(false);
}
