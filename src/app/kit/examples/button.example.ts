/*
 * Shows text buttons, icon buttons and link buttons in three example blocks, with fixed inputs and
 * no click handlers. Each variant is an attribute on a native button element, so keyboard use,
 * focus and the disabled state come from the browser. The rows are plain paragraphs that wrap
 * their buttons when the width runs out.
 */
import { Component } from '@angular/core';
import { ButtonComponent } from '@/ui/kit/button/button.component';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';
import { LinkButtonComponent } from '@/ui/kit/button/link-button.component';
import { ExampleComponent } from '../example.component';

/**
 * The color input is given both as a name, such as danger, and as a number, such as 5, so both
 * forms need to keep working. Icon buttons have no text and therefore need an aria-label as their
 * name, while the icon beside the text Large is hidden from screen readers. The contrast button
 * stands on its own dark ground, since it could not be judged on the page's. The styles reach the
 * projected paragraphs because those are written in this template, and display: contents lets the
 * three blocks take part in the parent's layout directly.
 */
@Component({
  selector: 'app-button-example',
  imports: [ButtonComponent, ExampleComponent, IconButtonComponent, LinkButtonComponent],
  template: `
    <app-example name="Button" usage='<button uiButton secondary size="lg">Later</button>'>
      <p>
        <button uiButton>Learn</button>
        <button uiButton accent>Accent</button>
        <button uiButton secondary>Secondary</button>
        <button uiButton secondaryAccent>Secondary accent</button>
        <button uiButton tertiary>Tertiary</button>
        <button uiButton disabled>Disabled</button>
      </p>
      <p>
        <button uiButton size="sm">Small</button>
        <button uiButton size="md">Medium</button>
        <button uiButton size="lg"><i class="app-icon-flashcards" aria-hidden="true"></i>Large</button>
      </p>
      <p>
        <button uiButton color="danger">Delete</button>
        <button uiButton [color]="5">Study colour</button>
        <button uiButton secondary [color]="5">Study colour</button>
        <button uiButton color="clear">Clear</button>
        <span class="dark-ground"><button uiButton class="contrast-button">On a dark ground</button></span>
      </p>
      <button uiButton actionButton>
        Wahrscheinlichkeitsverteilungen und Hypothesentests in die Wiederholung aufnehmen
      </button>
    </app-example>
    <app-example
      name="Icon button"
      usage='<button uiIconButton aria-label="Close"><i class="app-icon-close"></i></button>'
    >
      <p>
        <button uiIconButton aria-label="Close"><i class="app-icon-close"></i></button>
        <button uiIconButton primary aria-label="Add"><i class="app-icon-add"></i></button>
        <button uiIconButton primary round size="lg" aria-label="Add"><i class="app-icon-add"></i></button>
        <button uiIconButton round outline aria-label="Edit"><i class="app-icon-edit"></i></button>
        <button uiIconButton outline size="sm" aria-label="Edit"><i class="app-icon-edit"></i></button>
        <button uiIconButton disabled aria-label="Edit"><i class="app-icon-edit"></i></button>
      </p>
    </app-example>
    <app-example name="Link button" usage="<button uiLinkButton accent>Not now</button>">
      <p>
        <button uiLinkButton>Not now</button>
        <button uiLinkButton accent>Show all</button>
        <button uiLinkButton isDanger size="sm">Remove</button>
        <button uiLinkButton disabled>Disabled</button>
      </p>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    p {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: var(--spacer-sm);
    }
    .dark-ground {
      padding: var(--spacer-lg);
      border-radius: var(--border-radius-lg);
      background: var(--clr-surface-header);
    }
  `,
})
export class ButtonExample {}
