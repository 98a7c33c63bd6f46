import { NgTemplateOutlet } from '@angular/common';
import { Component, TemplateRef, computed, input, signal } from '@angular/core';
import { sleep } from '@/core/util/functions';

export type TooltipPosition = 'top' | 'bottom' | 'left' | 'right';
/** "shortcut" is larger and has a notch. */
export type TooltipVariant = 'standard' | 'shortcut';

const ANIMATION_DURATION = 200;

/** The body of a tooltip, for an overlay. Elements get theirs by `uiTooltip`. */
@Component({
  selector: 'ui-tooltip',
  imports: [NgTemplateOutlet],
  template: `
    @if (template(); as template) {
      <ng-container [ngTemplateOutlet]="template" />
    } @else {
      {{ content() }}
    }
    @if (notchPosition(); as position) {
      <div [class]="'notch-container position-' + position"><div class="notch"></div></div>
    }
  `,
  styleUrl: './tooltip.component.css',
  host: {
    role: 'tooltip',
    '[class]': 'variant()',
    '[style.display]': 'display()',
    '[style.opacity]': 'opacity()',
    '[style.--ui-tooltip-animation-duration]': 'animationDuration',
    '[style.--ui-tooltip-background-color]': 'backgroundColor()',
    '[style.--ui-tooltip-text-color]': 'textColor()',
    '[style.--ui-tooltip-border-radius]': 'borderRadius()',
    '[style.--ui-tooltip-box-shadow]': 'boxShadow()',
  },
})
export class TooltipComponent {
  readonly content = input<string | TemplateRef<unknown>>();
  readonly variant = input<TooltipVariant>('standard');
  /** Where the body lies as seen from its element; without it there is no notch. */
  readonly notchPosition = input<TooltipPosition | ''>('');
  readonly backgroundColor = input<string>();
  readonly textColor = input<string>();
  readonly borderRadius = input('3px');
  readonly boxShadow = input('none');

  protected readonly template = computed(() => {
    const content = this.content();
    return content instanceof TemplateRef ? content : undefined;
  });
  protected readonly animationDuration = `${ANIMATION_DURATION}ms`;
  protected readonly display = signal('none');
  protected readonly opacity = signal(0);

  /** Resolves when it has taken its place and begins to fade in. */
  async show(): Promise<void> {
    this.display.set(this.variant() === 'standard' ? 'block' : 'flex');
    await sleep(0);
    this.opacity.set(this.content() ? 1 : 0);
  }

  async hide(): Promise<void> {
    this.opacity.set(0);
    await sleep(ANIMATION_DURATION);
    if (this.opacity() === 0) this.display.set('none');
  }
}
