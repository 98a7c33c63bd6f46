/*
 * Shows a scrolling area below a heading that stays in place.
 */
import { Component } from '@angular/core';
import { ScrollViewComponent } from '@/ui/kit/scroll-view/scroll-view.component';
import { ExampleComponent } from '../example.component';

/**
 * The fixed 120px of the flex column is what leaves six lines too little room. The tabindex makes
 * the area focusable, so that it can be scrolled by keyboard.
 */
@Component({
  selector: 'app-scroll-view-example',
  imports: [ExampleComponent, ScrollViewComponent],
  template: `
    <app-example name="Scroll view" usage="<ui-scroll-view>…</ui-scroll-view> in a flex column">
      <div>
        <b>Stays in view</b>
        <ui-scroll-view tabindex="0">One<br />Two<br />Three<br />Four<br />Five<br />Six</ui-scroll-view>
      </div>
    </app-example>
  `,
  styles: `
    div {
      display: flex;
      flex-direction: column;
      width: 100%;
      height: 120px;
    }
  `,
})
export class ScrollViewExample {}
