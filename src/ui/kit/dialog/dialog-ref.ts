import type { OverlayRef } from '@angular/cdk/overlay';
import type { OutputRef, WritableSignal } from '@angular/core';
import { NavigationEnd, type Router } from '@angular/router';
import { type Observable, Subject, filter, merge, takeUntil, tap } from 'rxjs';
import type { DialogConfig } from './dialog-config';

export const DialogAnimationState = { ENTER: 'enter', EXIT: 'exit' } as const;
export type DialogAnimationState = (typeof DialogAnimationState)[keyof typeof DialogAnimationState];

/** What frames the dialog's content, and moves it in and out. */
interface DialogContainer {
  readonly animationState: WritableSignal<DialogAnimationState>;
  /** True once the dialog has appeared, false once it has disappeared. */
  readonly opened: OutputRef<boolean>;
}

/** One open dialog: closes it and tells its result. What the dialog shows can inject it. */
export class DialogRef<Result = unknown, Content = unknown> {
  /** Set when the dialog shows a component. */
  componentInstance?: Content;
  /** While false only the close button in the corner closes the dialog. */
  canClose = true;

  private readonly opened$ = new Subject<void>();
  private readonly willClose$ = new Subject<unknown>();
  private readonly closed$ = new Subject<unknown>();
  /** The dialog has appeared. */
  readonly afterOpened = this.opened$.asObservable();
  /** The dialog has disappeared and is about to be removed. */
  readonly willClose = this.willClose$.asObservable() as Observable<Result | undefined>;
  readonly afterClosed = this.closed$.asObservable() as Observable<Result | undefined>;

  private result?: Result;

  constructor(
    readonly config: DialogConfig & { readonly id: string },
    readonly overlay: OverlayRef,
    private readonly container: DialogContainer,
    router: Router,
  ) {
    container.opened.subscribe((isOpen) => (isOpen ? this.finishOpening() : this.finishClosing()));
    merge(
      router.events.pipe(filter((event) => event instanceof NavigationEnd)),
      overlay.backdropClick(),
      overlay.keydownEvents().pipe(
        filter(({ key }) => key === 'Escape'),
        // The screen framework listens further up, and would close a sheet below the dialog as well
        tap((event) => event.stopPropagation()),
      ),
    )
      .pipe(takeUntil(this.closed$))
      .subscribe(() => this.doCloseIfDismissible());
  }

  /** The first call counts: what follows while the dialog disappears changes nothing. */
  doClose(result?: Result): void {
    if (!this.canClose || this.container.animationState() === DialogAnimationState.EXIT) return;
    this.result = result;
    this.container.animationState.set(DialogAnimationState.EXIT);
  }

  /** For everything but the dialog's own buttons. */
  doCloseIfDismissible(): void {
    if (!this.config.disableClose) this.doClose();
  }

  private finishOpening(): void {
    this.opened$.next();
    this.opened$.complete();
  }

  private finishClosing(): void {
    this.willClose$.next(this.result);
    this.willClose$.complete();
    this.overlay.dispose();
    this.closed$.next(this.result);
    this.closed$.complete();
  }
}
