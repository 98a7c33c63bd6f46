/*
 * Looks up icon and text for a variant in a fixed table and shows them as a status mark; a missing
 * variant is an error at start.
 */
import { Component, OnInit, computed, input } from '@angular/core';
import { TranslatePipe } from '@/core/i18n/translate.pipe';

export type BadgeVariant = 'offline' | 'beta';

/**
 * A new variant needs an entry here as well as in the type: the loose string key means the
 * compiler will not ask for it.
 */
const Contents: Readonly<Partial<Record<string, { readonly icon?: string; readonly text: string }>>> = {
  offline: { icon: 'app-icon-offline', text: 'UI_COMPONENTS.BADGE.OFFLINE' },
  beta: { text: 'UI_COMPONENTS.BADGE.BETA' },
};

/** A small mark that says in which state something is. */
@Component({
  selector: 'ui-badge',
  imports: [TranslatePipe],
  template: `
    @if (content()?.icon; as icon) {
      <i aria-hidden="true" [class]="icon"></i>
    }
    @if (content()?.text; as text) {
      <p role="paragraph">{{ text | translate }}</p>
    }
  `,
  styleUrl: './badge.component.css',
  host: { role: 'status', '[class.beta]': "variant() === 'beta'" },
})
export class BadgeComponent implements OnInit {
  readonly variant = input<BadgeVariant>();

  /**
   * Without a variant the lookup finds nothing, and the template draws neither icon nor text.
   */
  protected readonly content = computed(() => Contents[this.variant() ?? '']);

  /**
   * Inputs have no values yet in the constructor, so this is the first place to check.
   */
  ngOnInit(): void {
    if (!this.variant()) throw new Error('BadgeComponent: variant is required');
  }
}
