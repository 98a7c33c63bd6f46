/*
 * Gives the service a reporter that loads and then one that fails to load, each as a promise in
 * place of the real client.
 */
import { TestBed } from '@angular/core/testing';
import { SentryClientToken } from './sentry-client';
import { SentryService } from './sentry.service';

it('joins the parts of a report, and swallows a reporter that fails to load', async () => {
  const reports: string[] = [];
  const client = Promise.resolve({ captureMessage: (message: string) => reports.push(message) });
  TestBed.configureTestingModule({ providers: [{ provide: SentryClientToken, useValue: client }] });
  TestBed.inject(SentryService).reportToSentry('Upload failed:', 500, { status: 400, token: 'secret' });
  // The client is a promise, so its message cannot have arrived before this wait.
  await client;
  expect(reports).toEqual(['Upload failed: 500 {"status":400,"token":…}']);

  // Providers are fixed once something was injected; the second reporter needs a fresh test bed.
  TestBed.resetTestingModule();
  const failing = Promise.reject(new Error('offline'));
  TestBed.configureTestingModule({ providers: [{ provide: SentryClientToken, useValue: failing }] });
  expect(() => TestBed.inject(SentryService).reportToSentry('x')).not.toThrow();
  await expect(failing).rejects.toThrow();
});
