/*
 * Plays both the browser and the owner of the list: a stubbed observer reports whether the end is
 * in view, and `answer` completes the latest request. Fake timers are needed because the component
 * asks again from a timeout.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { InfiniteScrollComponent } from './infinite-scroll.component';

@Component({
  imports: [InfiniteScrollComponent],
  template: `<ui-infinite-scroll [disabled]="isDisabled()" (scrolled)="requests.push($event)" />`,
})
class HostComponent {
  readonly isDisabled = signal(false);
  readonly requests: InfiniteScrollComponent[] = [];
}

it('goes on asking while what comes is too short to fill the view, once for each answer', () => {
  vi.useFakeTimers();
  // Filled by the stub's constructor, which runs when the first change detection starts the
  // component's effect.
  let report!: (entries: { isIntersecting: boolean }[]) => void;
  const disconnect = vi.fn();
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      readonly disconnect = disconnect;
      readonly observe = vi.fn();
      constructor(callback: typeof report) {
        report = callback;
      }
    },
  );
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const fixture = TestBed.createComponent(HostComponent);
  const { requests, isDisabled } = fixture.componentInstance;
  const answer = () => {
    requests.at(-1)?.complete();
    vi.runAllTimers();
  };
  fixture.detectChanges();

  report([{ isIntersecting: false }]);
  expect(requests).toHaveLength(0);
  // Without a layout every element lies within every other
  report([{ isIntersecting: true }]);
  answer();
  expect(requests).toHaveLength(2);
  // Every request is the same component, so the first entry will do. The second call finds nothing
  // waiting and returns; otherwise two timers would ask and make 4.
  requests[0]?.complete();
  requests[0]?.complete();
  vi.runAllTimers();
  expect(requests).toHaveLength(3);

  report([{ isIntersecting: false }]);
  answer();
  expect(requests).toHaveLength(3);

  report([{ isIntersecting: true }]);
  // The end is still in view, so only the disabled check in the timeout keeps the count at 4.
  isDisabled.set(true);
  fixture.detectChanges();
  answer();
  expect(requests).toHaveLength(4);
  expect(disconnect).toHaveBeenCalledOnce();
  vi.useRealTimers();
});
