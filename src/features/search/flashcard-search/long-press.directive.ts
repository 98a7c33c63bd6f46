import { Directive, input, output } from '@angular/core';

/** Tells a tap from a long press, which is judged when the finger goes up. */
@Directive({
  selector: '[appLongPress]',
  host: {
    '(pointerdown)': 'press($event)',
    '(pointerup)': 'release($event)',
    '(pointercancel)': 'start = undefined',
    // Phones open it at a long press
    '(contextmenu)': '$event.preventDefault()',
    '(click)': 'onClick($event)',
  },
})
export class LongPressDirective {
  /** In milliseconds. */
  readonly longPressTime = input(300);
  /** In px, along each axis: a finger that moves further does neither. */
  readonly maxMovementThreshold = input(10);
  readonly clicked = output();
  readonly longPress = output();

  protected start?: PointerEvent;

  protected press(event: PointerEvent): void {
    this.start = event;
  }

  protected release(end: PointerEvent): void {
    const { start } = this;
    this.start = undefined;
    if (!start || end.button) return;
    const distance = Math.max(Math.abs(end.clientX - start.clientX), Math.abs(end.clientY - start.clientY));
    if (distance > this.maxMovementThreshold()) return;
    if (end.timeStamp - start.timeStamp < this.longPressTime()) this.clicked.emit();
    else this.longPress.emit();
  }

  /** Keys and screen readers click without a pointer. */
  protected onClick({ detail }: MouseEvent): void {
    if (!detail) this.clicked.emit();
  }
}
