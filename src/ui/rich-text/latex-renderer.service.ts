import { Injectable, NgZone, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { ownFrame } from '@/core/util/own-frame';
import { TypesetterConfig } from './typesetter-config';

interface Typesetter {
  readonly startup?: { promise?: Promise<unknown> };
  typesetPromise(elements: readonly Element[]): Promise<void>;
  typesetClear(): void;
  texReset(): void;
  tex2mml(tex: string): string;
}
declare const window: { MathJax?: Typesetter | typeof TypesetterConfig };

const ScriptId = 'typesetter-script';
/** Enough for the cards around the one that is learned. */
const MAX_REMEMBERED_TEXTS = 30;
/** Of each frame, so that the page scrolls and answers taps in between. */
const BUDGET_MS = 4;

/** Replaces TeX and MathML on the page by drawings, one request after the other. */
@Injectable({ providedIn: 'root' })
export class LatexRendererService {
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly zone = inject(NgZone);
  /** In the order in which they get their turn. */
  private readonly waiting = new Set<Element>();
  private isRendering = false;
  /** By their HTML. */
  private readonly renderedTexts = new Map<string, DocumentFragment>();

  /** Draws at once what was typeset lately elsewhere, so that no source shows where a card takes another's place. */
  renderFromMemory(element: Element): boolean {
    const rendered = hasFormula(element) && this.renderedTexts.get(element.innerHTML);
    if (rendered) element.replaceChildren(rendered.cloneNode(true));
    return !!rendered;
  }

  renderLatex(elements: readonly Element[]): void {
    const withFormulas = elements.filter(hasFormula);
    if (!withFormulas.length) return;
    for (const element of withFormulas) this.waiting.add(element);
    this.zone.runOutsideAngular(() => {
      const typesetter = window.MathJax as Typesetter | undefined;
      if (typesetter?.startup?.promise) void this.renderWaiting(typesetter);
      else this.postpone();
    });
  }

  /** For elements that nobody sees any more. */
  forget(element: Element): void {
    this.waiting.delete(element);
  }

  private async renderWaiting(typesetter: Typesetter): Promise<void> {
    if (this.isRendering) return;
    this.isRendering = true;
    let end = performance.now() + BUDGET_MS;
    for (const element of this.waiting) {
      this.waiting.delete(element);
      try {
        await typesetter.startup?.promise;
        // Commands and labels that one card defines must not reach the next
        typesetter.texReset();
        typesetter.tex2mml('\\begingroupSandbox');
        const html = element.innerHTML;
        await typesetter.typesetPromise([element]);
        typesetter.typesetClear();
        this.remember(html, element);
      } catch (error) {
        this.loggerService.error(`Typesetting failed: ${(error as Error).message}`);
      }
      if (performance.now() < end) continue;
      await ownFrame();
      end = performance.now() + BUDGET_MS;
    }
    this.isRendering = false;
  }

  private remember(html: string, element: Element): void {
    // The element may have got another text meanwhile
    if (hasFormula(element) || !element.querySelector('mjx-container')) return;
    const rendered = document.createDocumentFragment();
    rendered.append(...[...element.childNodes].map((node) => node.cloneNode(true)));
    this.renderedTexts.set(html, rendered);
    const [oldest] = this.renderedTexts.keys();
    if (oldest !== undefined && this.renderedTexts.size > MAX_REMEMBERED_TEXTS) this.renderedTexts.delete(oldest);
  }

  private postpone(): void {
    const message = "The LaTeX formula can't be rendered because the typesetter is not installed";
    this.loggerService.error(message);
    this.sentryService.reportToSentry(message);
    this.load();
  }

  private load(): void {
    if (document.getElementById(ScriptId)) return;
    window.MathJax = TypesetterConfig;
    const script = document.createElement('script');
    script.id = ScriptId;
    script.async = true;
    script.src = 'assets/mathjax/startup.js';
    script.onload = () => this.renderLatex([...this.waiting]);
    // The next formula tries again
    script.onerror = () => script.remove();
    document.head.append(script);
  }
}

function hasFormula(element: Element): boolean {
  return /\$\$|\\[([]|\\begin\{/.test(element.textContent) || !!element.querySelector('math:not(mjx-container *)');
}
