import { Injectable, NgZone, inject } from '@angular/core';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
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

/** Replaces TeX and MathML on the page by drawings, one request after the other. */
@Injectable({ providedIn: 'root' })
export class LatexRendererService {
  private readonly loggerService = inject(LoggerService);
  private readonly sentryService = inject(SentryService);
  private readonly zone = inject(NgZone);
  /** Asked for before the typesetter had loaded. */
  private readonly waiting = new Set<Element>();

  renderLatex(elements: readonly Element[]): void {
    const withFormulas = elements.filter(hasFormula);
    if (!withFormulas.length) return;
    this.zone.runOutsideAngular(() => {
      const typesetter = window.MathJax as Typesetter | undefined;
      if (typesetter?.startup?.promise) this.typeset(typesetter, withFormulas);
      else this.postpone(withFormulas);
    });
  }

  private typeset(typesetter: Typesetter, elements: readonly Element[]): void {
    typesetter.startup!.promise = typesetter
      .startup!.promise!.then(() => {
        // Commands and labels that one card defines must not reach the next
        typesetter.texReset();
        typesetter.tex2mml('\\begingroupSandbox');
        return typesetter.typesetPromise(elements);
      })
      .then(() => typesetter.typesetClear())
      .catch((error: Error) => this.loggerService.error(`Typesetting failed: ${error.message}`));
  }

  private postpone(elements: readonly Element[]): void {
    const message = "The LaTeX formula can't be rendered because the typesetter is not installed";
    this.loggerService.error(message);
    this.sentryService.reportToSentry(message);
    for (const element of elements) this.waiting.add(element);
    this.load();
  }

  private load(): void {
    if (document.getElementById(ScriptId)) return;
    window.MathJax = TypesetterConfig;
    const script = document.createElement('script');
    script.id = ScriptId;
    script.async = true;
    script.src = 'assets/mathjax/startup.js';
    script.onload = () => {
      this.renderLatex([...this.waiting]);
      this.waiting.clear();
    };
    // The next formula tries again
    script.onerror = () => script.remove();
    document.head.append(script);
  }
}

function hasFormula(element: Element): boolean {
  return /\$\$|\\[([]|\\begin\{/.test(element.textContent) || !!element.querySelector('math:not(mjx-container *)');
}
