/*
 * Queues three formulas in a row with a stub typesetter that fails on the first, and reads from a
 * log that each run ends before the next one starts.
 */
import { TestBed } from '@angular/core/testing';
import { LoggerService } from '@/core/errors/logger.service';
import { SentryService } from '@/core/errors/sentry.service';
import { LatexRendererService } from './latex-renderer.service';

test('formulas are typeset one after the other, also after one that fails', async () => {
  const log: string[] = [];
  const typesetPromise = async ([{ id }]: [Element]) => {
    log.push(`${id} starts`);
    // Yields in the middle of a run, so that overlapping runs would mix their lines in the log.
    await Promise.resolve();
    if (id === 'first') throw new Error('no memory');
    log.push(`${id} ends`);
  };
  // With this promise present the service typesets directly instead of loading its script.
  const startup = { promise: Promise.resolve() };
  vi.stubGlobal('MathJax', { startup, typesetPromise, typesetClear: vi.fn(), texReset: vi.fn(), tex2mml: vi.fn() });
  TestBed.configureTestingModule({
    providers: [
      { provide: LoggerService, useValue: { error: (message: string) => log.push(message) } },
      { provide: SentryService, useValue: {} },
    ],
  });
  const service = TestBed.inject(LatexRendererService);
  for (const id of ['first', 'second', 'third']) {
    const element = document.body.appendChild(document.createElement('p'));
    Object.assign(element, { id, textContent: '\\(x\\)' });
    // The first call starts the loop; the other two only add to the set that it is still going
    // through.
    service.renderLatex([element]);
  }
  await vi.waitFor(() =>
    expect(log).toEqual([
      'first starts',
      'Typesetting failed: no memory',
      'second starts',
      'second ends',
      'third starts',
      'third ends',
    ]),
  );
});
