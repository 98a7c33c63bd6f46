import { CdkDrag } from '@angular/cdk/drag-drop';
import { Component, DOCUMENT, effect, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { DevtoolsActionLabel, DevtoolsService } from '@/core/devtools/devtools.service';
import { ScreenDimensionsService } from '@/core/platform/screen-dimensions.service';
import { BrowserStorageService } from '@/core/storage/browser-storage.service';
import { ChatGptPromptService } from '@/features/quiz-ai/public/chat-gpt-prompt.service';
import { GenericChatGptService } from '@/features/quiz-ai/public/generic-chat-gpt.service';
import { DevtoolsPanelComponent } from './devtools-panel.component';

const SIMULATE_SAFE_AREAS_KEY = 'simulateSafeAreas';
const BUTTON_SIZE = 50;
/** A part of the button lies beyond the edge, where it is least in the way. */
const HIDDEN_PART = 6;

/** A button at the edge of the screen that opens the developer tools. They cover it and, closed, return the focus to it. */
@Component({
  selector: 'app-devtools',
  imports: [CdkDrag, DevtoolsPanelComponent],
  template: `
    <button
      cdkDrag
      type="button"
      class="app-icon-video-game"
      aria-label="Open devtools"
      [cdkDragFreeDragPosition]="position()"
      (pointerdown)="forgetDrag()"
      (cdkDragStarted)="wasDragged = true"
      (cdkDragEnded)="snapToSide()"
      (click)="openUnlessDragged()"
    ></button>
    @if (!devtoolsService.isMinimized()) {
      <app-devtools-panel [(simulateSafeAreas)]="simulateSafeAreas" />
    }
  `,
  styleUrl: './devtools.component.css',
})
export class DevtoolsComponent {
  private readonly browserStorageService = inject(BrowserStorageService);
  private readonly screen = inject(ScreenDimensionsService);
  protected readonly devtoolsService = inject(DevtoolsService);

  private readonly drag = viewChild.required(CdkDrag);
  protected readonly position = signal({ x: -HIDDEN_PART, y: 0.85 * this.screen.screenHeight });
  /** A mouse also clicks where it lets go. */
  protected wasDragged = false;

  protected readonly simulateSafeAreas = signal(
    this.browserStorageService.getItemLocalStorage(SIMULATE_SAFE_AREAS_KEY) === true,
  );

  constructor() {
    const { body } = inject(DOCUMENT);
    effect(() => {
      const isSimulated = this.simulateSafeAreas();
      this.browserStorageService.setItemLocalStorage(SIMULATE_SAFE_AREAS_KEY, isSimulated);
      body.classList.toggle('simulate-safe-areas', isSimulated);
    });
    this.screen.resize$.pipe(takeUntilDestroyed()).subscribe(() => this.snapToSide());
    this.registerActions();
  }

  /** Waits a moment, until the button lies where it was dropped. */
  protected snapToSide(): void {
    setTimeout(() => {
      const { x, y } = this.drag().getFreeDragPosition();
      const { screenWidth, screenHeight } = this.screen;
      this.position.set({
        x: x < screenWidth / 2 ? -HIDDEN_PART : screenWidth - BUTTON_SIZE + HIDDEN_PART,
        y: Math.max(0, Math.min(y, screenHeight - BUTTON_SIZE)),
      });
    });
  }

  /** An assignment in the template would give false, which Angular takes for "prevent the default". */
  protected forgetDrag(): void {
    this.wasDragged = false;
  }

  protected openUnlessDragged(): void {
    if (!this.wasDragged) this.devtoolsService.toggleIsMinimized();
  }

  private registerActions(): void {
    const chatService = inject(GenericChatGptService);
    const promptService = inject(ChatGptPromptService);
    this.devtoolsService.registerAdditionalAction({
      label: DevtoolsActionLabel.ASK_CHAT_GPT,
      action: () => chatService.askTestQuestion(),
    });
    this.devtoolsService.registerAdditionalAction({
      label: DevtoolsActionLabel.SET_PROMPT_DEFAULTS,
      action: () => promptService.setPromptDefaults(),
    });
  }
}
