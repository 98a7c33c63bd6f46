/*
 * Renders spinners that differ in which inputs they get and in which order, and compares the
 * stroke widths written to their style.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { SpinnerComponent } from './spinner.component';

@Component({
  imports: [SpinnerComponent],
  template: `
    <ui-spinner />
    <ui-spinner [strokeWidth]="3" [size]="50" />
    <ui-spinner [size]="50" [strokeWidth]="3" />
    <ui-spinner size="48" />
  `,
})
class HostComponent {}

test('the stroke of a spinner is measured against the size that it has at that moment', () => {
  const fixture = TestBed.createComponent(HostComponent);
  fixture.detectChanges();
  const spinners = [...fixture.nativeElement.querySelectorAll('ui-spinner')] as HTMLElement[];
  const strokes = spinners.map((spinner) => spinner.style.getPropertyValue('--ui-spinner-stroke-width'));
  // The results are 100 / 24 * 4 = 16.7, 100 / 24 * 3 = 12.5 and 100 / 50 * 3 = 6, rounded; a size
  // alone leaves the default stroke at 17.
  expect(strokes).toEqual(['17', '13', '6', '17']);
});
