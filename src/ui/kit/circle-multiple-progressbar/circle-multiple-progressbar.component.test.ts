/*
 * Renders a ring of four sections and compares the rotation of the visible ones and the total
 * announced to screen readers.
 */
import { TestBed } from '@angular/core/testing';
import { CircleMultipleProgressbarComponent } from './circle-multiple-progressbar.component';

test('each section of the ring starts where the ones before it end, and an empty one is not drawn', () => {
  const fixture = TestBed.createComponent(CircleMultipleProgressbarComponent);
  const progressSections = [25, 0, 25, 50].map((progress, i) => ({ color: `--color-${i}`, progress }));
  fixture.componentRef.setInput('progressSections', progressSections);
  fixture.detectChanges();
  const ring = fixture.nativeElement as HTMLElement;
  const sections = [...ring.querySelectorAll('.section:not(.hidden)')];
  // A quarter of the ring is 90 degrees: 270 + 3.6 * 25 = 360. The empty section adds nothing, so
  // the last one starts at 270 + 3.6 * 50 = 450.
  expect(sections.map((section) => section.getAttribute('transform'))).toEqual([
    'rotate(270 70 70)',
    'rotate(360 70 70)',
    'rotate(450 70 70)',
  ]);
  expect(ring.getAttribute('aria-valuenow')).toBe('100');
});
