/*
 * Drives the number input through its field and buttons and checks what the field shows against
 * what valueChange tells. The setup plays the caller: it notes each told number and hands it back
 * as the value. Fake timers stand in for the pause after a tap, so a test decides when a waiting
 * number is due.
 */
import { TestBed } from '@angular/core/testing';
import { provideTexts } from '@/core/i18n/texts.testing';
import { NumberInputComponent } from './number-input.component';

function setUp(inputs: Record<string, unknown>) {
  TestBed.configureTestingModule({ providers: [provideTexts()] });
  const fixture = TestBed.createComponent(NumberInputComponent);
  // Set before the first change detection, so the first rendering already has the bounds and the
  // step.
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  const told: number[] = [];
  // The caller keeps the number
  fixture.componentInstance.valueChange.subscribe((value) => {
    told.push(value);
    fixture.componentRef.setInput('value', value);
  });
  fixture.detectChanges();
  const element: HTMLElement = fixture.nativeElement;
  const field = element.querySelector('input') as HTMLInputElement;
  const [less, more] = element.querySelectorAll('button') as unknown as [HTMLButtonElement, HTMLButtonElement];
  const tap = (button: HTMLButtonElement) => {
    button.click();
    fixture.detectChanges();
  };
  // The input event marks the field as being typed in; without it the blur would find nothing to
  // take.
  const type = (text: string) => {
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('blur'));
    fixture.detectChanges();
  };
  return { told, field, less, more, tap, type };
}

describe('NumberInputComponent', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('shows each tap at once and tells the last number when the taps have stopped', () => {
    const { told, field, more, tap } = setUp({ value: 5 });
    // Each tap comes 200 ms after the one before, within the pause of 300, so the wait starts anew
    // and 6 and 7 are never told.
    const shown = [1, 2, 3].map(() => {
      tap(more);
      vi.advanceTimersByTime(200);
      return field.value;
    });
    expect(shown).toEqual(['6', '7', '8']);
    expect(told).toEqual([]);
    // 200 ms have passed since the third tap; these 100 complete its pause.
    vi.advanceTimersByTime(100);
    expect(told).toEqual([8]);
  });

  it('steps on from a typed number when the tap leaves the focus in the field', () => {
    const { told, field, more, tap } = setUp({ value: 5 });
    // No blur follows, so the tap itself has to take the 12 before it steps to 13.
    field.value = '12';
    field.dispatchEvent(new Event('input'));
    tap(more);
    expect(field.value).toBe('13');
    vi.advanceTimersByTime(300);
    expect(told).toEqual([13]);
  });

  it('tells a waiting number before a button elsewhere is pressed', () => {
    const { told, more, tap } = setUp({ value: 15 });
    tap(more);
    // A press within the component's own element does not end the wait.
    more.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    expect(told).toEqual([]);
    document.body.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    expect(told).toEqual([16]);
    // The press outside has used up the waiting number, so the timer must not tell 16 again.
    vi.advanceTimersByTime(300);
    expect(told).toEqual([16]);
  });

  it.each([
    ['25', { max: 20 }, '20', [20]],
    ['0', { min: 1 }, '1', [1]],
    ['', { min: 3 }, '3', [3]],
    ['', {}, '0', [0]],
    ['18', { max: 20 }, '18', [18]],
    ['25', { max: 20, autoCorrectValue: false }, '25', []],
    ['', { autoCorrectValue: false }, '', []],
    ['2.5', {}, '25', [25]],
    ['2.5', { step: 0.5 }, '2.5', [2.5]],
  ])('makes of the typed "%s" with %o: "%s", and tells %o', (text, inputs, shown, expected) => {
    const { told, field, type } = setUp({ value: 7, ...inputs });
    type(text);
    expect(field.value).toBe(shown);
    expect(told).toEqual(expected);
  });

  // A button is disabled when a whole step would cross the bound: 18 + 5 is more than 20. Without
  // a value the number starts at the maximum, so 20 cannot go up.
  it.each([
    [{ value: 1, min: 1 }, true, false],
    [{ value: 18, max: 20, step: 5 }, false, true],
    [{ value: 0, min: 0, max: 0 }, true, true],
    [{ min: 1, max: 20 }, false, true],
    [{ value: -3 }, false, false],
  ])('with %o disables less: %s, more: %s', (inputs, lessIsDisabled, moreIsDisabled) => {
    const { less, more } = setUp(inputs);
    expect([less.disabled, more.disabled]).toEqual([lessIsDisabled, moreIsDisabled]);
  });
});
