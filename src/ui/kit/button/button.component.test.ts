/*
 * Renders the button inside small host components and reads the classes and attributes that end up
 * on the element.
 */
import { Component, Type, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { MirelColorDirective } from '../color/mirel-color.directive';
import { ButtonComponent } from './button.component';

/**
 * The first change detection is done here, so callers need another one only after they set a
 * signal.
 */
function render<Host>(host: Type<Host>) {
  const fixture = TestBed.createComponent(host);
  fixture.detectChanges();
  return { fixture, button: (fixture.nativeElement as HTMLElement).querySelector('button') };
}

it('follows its colour and size, and leaves nothing of the previous ones behind', () => {
  @Component({
    template: '<button uiButton [color]="color()" [size]="size()">Learn</button>',
    imports: [ButtonComponent],
  })
  class Host {
    readonly color = signal<string | number>('clear');
    readonly size = signal<string | undefined>(undefined);
  }
  const { fixture, button } = render(Host);
  // A missing size adds no class at all.
  expect(button?.className).toBe('mirel-color ui-color-clear');
  fixture.componentInstance.color.set(5);
  fixture.componentInstance.size.set('lg');
  fixture.detectChanges();
  // Only "clear" has a class of its own. The colour 5 is passed on as a data attribute, and the
  // class of the former colour is gone.
  expect([button?.className, button?.dataset['color']]).toEqual(['mirel-color ui-size-lg', '5']);
});

it('refuses the colour directive beside its own colour', () => {
  @Component({
    template: '<button uiButton uiMirelColor>Learn</button>',
    imports: [ButtonComponent, MirelColorDirective],
  })
  class Host {}
  // The button's constructor throws during rendering, so the call is wrapped in a function for
  // `toThrow` to catch it.
  expect(() => render(Host)).toThrow('Use color input instead');
});
