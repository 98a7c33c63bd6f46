import { Component, booleanAttribute, computed, input, output, signal } from '@angular/core';

/** In milliseconds: how long it takes to open, and some more. */
export const ACCORDION_TIME = 300;

export interface AccordionToggle {
  readonly triggeredByUser: boolean;
  readonly isOpen: boolean;
}

/**
 * A heading that opens and closes what stands in the slot "content", whose height it follows. What has the attribute
 * `header-start` stands before the heading.
 */
@Component({
  selector: 'app-accordion',
  template: `
    <div class="header" [class.sticky]="stickyHeader()">
      <ng-content select="[header-start]" />
      <button type="button" [attr.aria-expanded]="currentlyOpened()" (click)="toggle()">
        <span><ng-content /></span>
        @if (showHeaderIcons()) {
          <i aria-hidden="true" [class]="icon()"></i>
        }
      </button>
    </div>
    <div class="body" [inert]="!currentlyOpened()">
      <div [class.scrollable]="allowToScroll()" [style.max-height.px]="targetHeight()">
        <ng-content select="[content]" />
      </div>
    </div>
  `,
  styleUrl: './accordion.component.css',
  host: { '[attr.open]': 'currentlyOpened()' },
})
export class AccordionComponent {
  /** In px; without it the content takes the room that it needs. */
  readonly targetHeight = input<number>();
  readonly showHeaderIcons = input(true, { transform: booleanAttribute });
  readonly useCollapseIcons = input(false, { transform: booleanAttribute });
  /** Content that finds no room scrolls. */
  readonly allowToScroll = input(false, { transform: booleanAttribute });
  /** Keeps the heading in view while the content scrolls. */
  readonly stickyHeader = input(false, { transform: booleanAttribute });
  readonly accordionToggle = output<AccordionToggle>();

  private readonly isOpen = signal(false);
  readonly currentlyOpened = this.isOpen.asReadonly();
  protected readonly icon = computed(() => {
    if (this.useCollapseIcons()) return this.isOpen() ? 'app-icon-collapse' : 'app-icon-dropdown-menu';
    return 'app-icon-chevron-down';
  });

  toggle({ triggeredProgrammatically = false } = {}): void {
    this.isOpen.update((isOpen) => !isOpen);
    this.accordionToggle.emit({ triggeredByUser: !triggeredProgrammatically, isOpen: this.isOpen() });
  }
}
