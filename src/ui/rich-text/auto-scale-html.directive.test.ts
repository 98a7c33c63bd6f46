/*
 * Puts the directive on a paragraph and reads back the inline font size for texts at the weight
 * limits and for a text that goes.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AutoScaleHtmlDirective } from './auto-scale-html.directive';

@Component({ imports: [AutoScaleHtmlDirective], template: '<p [appAutoScaleHtml]="html()"></p>' })
class HostComponent {
  readonly html = signal<string | readonly string[] | null>('');
}

// Limits are exclusive: 44 is below 45, while 45 takes the next size. The list weighs 3 × 20 for
// its items plus 11 letters, so 71.
it.each([
  ['x'.repeat(44), '2.55rem'],
  ['x'.repeat(45), '2.38rem'],
  ['x'.repeat(90), '2.04rem'],
  ['x'.repeat(360), '1.7rem'],
  ['<ul class="a-long-name-that-counts-for-nothing"><li>one</li><li>two</li><li>three</li></ul>', '2.38rem'],
  [['short', 'x'.repeat(100)], '2.04rem'],
])(
  '%o is shown in %s, and keeps the size when the text goes, but not for one without a size of its own',
  (html, size) => {
    const fixture = TestBed.createComponent(HostComponent);
    // The steps share one fixture, since the empty text keeps the size set before it.
    const sizes = [html, '', null].map((next) => {
      fixture.componentInstance.html.set(next);
      fixture.detectChanges();
      return fixture.nativeElement.querySelector('p').style.fontSize;
    });
    expect(sizes).toEqual([size, size, '']);
  },
);
