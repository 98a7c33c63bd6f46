/*
 * Shows three ways to put stored HTML on the page: a rich text view with formulas, markup bound to
 * innerHTML through a pipe, and formulas in a text that can be edited live. The first two use
 * fixed strings. The third reads a signal that the textarea writes on each input event, so the
 * formula follows the typing.
 */
import { Component, signal } from '@angular/core';
import { LatexRendererDirective } from '@/ui/rich-text/latex-renderer.directive';
import { RichTextViewDirective } from '@/ui/rich-text/rich-text-view.directive';
import { SafeHtmlPipe } from '@/ui/rich-text/safe-html.pipe';
import { ExampleComponent } from '../example.component';

/**
 * Backslashes are doubled because a template literal consumes one: the string holds \(, which
 * delimits a formula. Written singly, \( would shrink to a bare bracket and \frac would begin with
 * a form feed. The $$ is harmless, since only a dollar sign followed by a brace starts an
 * interpolation.
 */
const Card = `
  <h3>Zerfall</h3>
  <p>Aus \\(\\ce{^{14}_{6}C}\\) wird <b>Stickstoff</b>; die Halbwertszeit ist <mark>5730 Jahre</mark>.</p>
  $$N(t) = N_0 \\cdot \\left(\\frac{1}{2}\\right)^{\\frac{t}{T_{1/2}}}$$
  <p><span style="color: #0a3282">Dunkle Schrift</span> und eine Formel, die nicht umbricht:
  \\(\\begin{pmatrix}1&2&3&4&5&6&7&8&9&10&11&12&13&14&15&16\\end{pmatrix}\\)</p>
  <ul><li>als MathML: <math><msqrt><mi>x</mi></msqrt></math></li><li>Liste</li></ul>
  <blockquote>Was bleibt, ist die Hälfte der Hälfte.</blockquote>
  <table><tr><th>Zeit</th><th>Rest</th></tr><tr><td>5730</td><td>50 %</td></tr></table>
  <img alt="" src="assets/illustrations/svgs/group.svg" />`;

@Component({
  selector: 'app-rich-text-example',
  imports: [ExampleComponent, LatexRendererDirective, RichTextViewDirective, SafeHtmlPipe],
  template: `
    <app-example name="Rich text" usage='<div appLatexRenderer [appRichTextView]="flashcard.text"></div>'>
      <div class="card" appLatexRenderer data-cy="rich-text" [appRichTextView]="card"></div>
    </app-example>
    <app-example
      name="Markup inside a template"
      usage='<p class="rich-text-view" [innerHTML]="answer | appSafeHtml"></p>'
    >
      <p class="rich-text-view" [innerHTML]="answer | appSafeHtml"></p>
    </app-example>
    <app-example name="Formulas" usage='<p appLatexRenderer [contentWithLatex]="exercise.title"></p>'>
      <p appLatexRenderer data-cy="formula" [contentWithLatex]="html()"></p>
      <label>
        Try any HTML
        <textarea rows="3" data-cy="html" [value]="html()" (input)="html.set($any($event.target).value)"></textarea>
      </label>
    </app-example>
  `,
  styles: `
    :host {
      display: contents;
    }
    .card,
    label {
      width: 100%;
    }
    textarea {
      width: 100%;
    }
  `,
})
export class RichTextExample {
  /**
   * Makes the module constant visible to the template, which can reach only members of the class.
   */
  protected readonly card = Card;
  protected readonly answer = 'Nearly: <mark>mitochondria</mark>, not <s>mitochondrion</s>';
  /**
   * The backslashes are doubled here as well. Text typed into the textarea needs them singly, as
   * no string literal is parsed there.
   */
  protected readonly html = signal('Der Satz \\(a^2 + b^2 = c^2\\)');
}
