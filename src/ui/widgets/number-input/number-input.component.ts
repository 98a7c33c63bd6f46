import {
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject, debounce, filter, fromEvent, merge, timer } from 'rxjs';
import { TranslatePipe } from '@/core/i18n/translate.pipe';
import { IconButtonComponent } from '@/ui/kit/button/icon-button.component';

/** Milliseconds without a further tap after which the buttons' number is told. */
const TapPause = 300;

/** A number to step through or to type. The caller keeps it: what `valueChange` tells comes back as `value`. */
@Component({
  selector: 'app-number-input',
  imports: [IconButtonComponent, TranslatePipe],
  templateUrl: './number-input.component.html',
  styleUrl: './number-input.component.css',
  host: { role: 'group', '[attr.aria-label]': 'ariaLabel()' },
})
export class NumberInputComponent {
  readonly value = input<number | null>();
  readonly step = input(1);
  readonly min = input<number | null>();
  readonly max = input<number | null>();
  /** Brings a typed number within the bounds; otherwise one outside is not told. */
  readonly autoCorrectValue = input(true, { transform: booleanAttribute });
  /** Shows the highest number behind the chosen one. */
  readonly showMax = input(true, { transform: booleanAttribute });
  readonly showButtons = input(true, { transform: booleanAttribute });
  readonly allowManualInput = input(true, { transform: booleanAttribute });
  readonly ariaLabel = input<string>();
  readonly valueChange = output<number>();

  protected readonly current = linkedSignal(() => this.value() ?? this.max() ?? this.min() ?? 0);
  protected readonly canGoDown = computed(() => this.stepped(-1) >= (this.min() ?? -Infinity));
  protected readonly canGoUp = computed(() => this.stepped(1) <= (this.max() ?? Infinity));

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  private readonly taps$ = new Subject<number>();
  private isTyping = false;

  constructor() {
    const options = { capture: true, passive: true };
    // Who taps "Save" right after the last step must save what the screen shows
    const pressOutside$ = merge(
      fromEvent(document, 'pointerdown', options),
      fromEvent(document, 'keydown', options),
    ).pipe(filter(({ target }) => !this.host.nativeElement.contains(target as Node)));
    this.taps$
      .pipe(
        debounce(() => merge(timer(TapPause), pressOutside$)),
        takeUntilDestroyed(),
      )
      .subscribe((value) => this.valueChange.emit(value));
  }

  focus(): void {
    this.field()?.nativeElement.focus();
  }

  closeKeyboard(): void {
    this.field()?.nativeElement.blur();
  }

  protected go(direction: 1 | -1): void {
    // A tap on a button does not take the focus away from the field on every phone
    this.takeTyped();
    this.current.set(this.stepped(direction));
    this.taps$.next(this.current());
  }

  protected type(field: HTMLInputElement): void {
    this.isTyping = true;
    if (this.step() < 1) return;
    const whole = field.value.replace(',', '').replace('.', '');
    if (whole !== field.value) field.value = whole;
  }

  protected commit(): void {
    if (this.takeTyped()) this.valueChange.emit(this.current());
  }

  /** Answers whether there was a number to take. */
  private takeTyped(): boolean {
    const field = this.field()?.nativeElement;
    if (!field || !this.isTyping) return false;
    this.isTyping = false;
    const typed = field.value === '' ? null : Number(field.value);
    const corrected = this.withinBounds(typed ?? this.min() ?? 0);
    if (typed !== corrected && !this.autoCorrectValue()) return false;
    field.value = String(corrected);
    this.current.set(corrected);
    return true;
  }

  private withinBounds(value: number): number {
    return Math.max(this.min() ?? -Infinity, Math.min(this.max() ?? Infinity, value));
  }

  private stepped(direction: 1 | -1): number {
    // Without the tail of binary fractions: 0.1 + 0.2
    return Number((this.current() + direction * this.step()).toFixed(10));
  }
}
