import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LatexRendererDirective } from './latex-renderer.directive';
import { LatexRendererService } from './latex-renderer.service';

@Component({
  imports: [LatexRendererDirective],
  template: `<p appLatexRenderer [contentWithLatex]="html()">template</p>`,
})
class HostComponent {
  readonly html = signal<string | undefined>(undefined);
}

test('a text that is taken away leaves nothing behind, and one that never came the text of the template', () => {
  TestBed.configureTestingModule({
    providers: [{ provide: LatexRendererService, useValue: { renderLatex: () => undefined } }],
  });
  const fixture = TestBed.createComponent(HostComponent);
  const shown = [undefined, '<b>first</b>', undefined].map((html) => {
    fixture.componentInstance.html.set(html);
    fixture.detectChanges();
    return (fixture.nativeElement as HTMLElement).textContent;
  });
  expect(shown).toEqual(['template', 'first', '']);
});
