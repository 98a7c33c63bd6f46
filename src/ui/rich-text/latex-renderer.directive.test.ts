/*
 * Runs the directive with a stubbed renderer service and a stubbed IntersectionObserver, so that
 * the test decides when the host comes into sight. The MutationObserver is not stubbed, so its
 * reports have to be awaited after a change of text.
 */
import { Component, signal } from '@angular/core';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { LatexRendererDirective } from './latex-renderer.directive';
import { LatexRendererService } from './latex-renderer.service';

@Component({
  imports: [LatexRendererDirective],
  template: `<p appLatexRenderer [contentWithLatex]="html()">template</p>`,
})
class HostComponent {
  readonly html = signal<string | undefined>(undefined);
}

const renderLatex = vi.fn();
let fixture: ComponentFixture<HostComponent>;
/**
 * Set when the directive constructs its observer, so it can be called only once the fixture
 * exists.
 */
let reportSight: (entries: Partial<IntersectionObserverEntry>[]) => void;

function show(html: string | undefined): string | null {
  fixture.componentInstance.html.set(html);
  fixture.detectChanges();
  return (fixture.nativeElement as HTMLElement).textContent;
}

beforeEach(() => {
  renderLatex.mockClear();
  // Has to come before createComponent, as the directive creates its observer in its constructor.
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      readonly observe = vi.fn();
      readonly disconnect = vi.fn();
      constructor(callback: typeof reportSight) {
        reportSight = callback;
      }
    },
  );
  // With renderFromMemory answering false, a change of text goes on to the check for sight.
  TestBed.configureTestingModule({
    providers: [
      { provide: LatexRendererService, useValue: { renderLatex, renderFromMemory: () => false, forget: vi.fn() } },
    ],
  });
  fixture = TestBed.createComponent(HostComponent);
});

/**
 * Mutations are reported in a microtask, which has run by the time a timeout fires.
 */
const changesAreSeen = () => new Promise((resolve) => setTimeout(resolve));

test('a text that is taken away leaves nothing behind, and one that never came the text of the template', () => {
  // The first undefined leaves the template alone, as no string has come yet; the last one empties
  // the host.
  expect([undefined, '<b>first</b>', undefined].map(show)).toEqual(['template', 'first', '']);
});

test('formulas out of sight keep nobody waiting, and those in sight follow their text', async () => {
  show('\\(a\\)');
  await changesAreSeen();
  expect(renderLatex).not.toHaveBeenCalled();
  // Without rootBounds the height counts as Infinity, so a box from 0 to 40 is on screen and is
  // rendered at once, not in a later frame.
  reportSight([{ isIntersecting: true, boundingClientRect: new DOMRect(0, 0, 300, 40) }]);
  expect(renderLatex).toHaveBeenCalledTimes(1);
  show('\\(b\\)');
  await changesAreSeen();
  expect(renderLatex).toHaveBeenCalledTimes(2);
});
