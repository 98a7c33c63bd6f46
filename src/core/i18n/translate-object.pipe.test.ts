/*
 * Checks the pipe without a template: it is provided like a service and transform is called by
 * hand, as change detection would do again and again. The fake get reads the language anew at each
 * call, so the test can switch it between two calls.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateObjectPipe } from './translate-object.pipe';
import { TranslationService } from './translation.service';

it('puts the text in place of its key, and keeps the object until the text changes', () => {
  let language = 'en';
  const get = (key: string, params?: object) => `${language} ${key} ${JSON.stringify(params)}`;
  TestBed.configureTestingModule({
    providers: [TranslateObjectPipe, { provide: TranslationService, useValue: { get } }],
  });
  const pipe = TestBed.inject(TranslateObjectPipe);
  const translate = () => pipe.transform([{ tabId: 1, translationKey: 'KEY', translationParams: { num: 2 } }], 'label');

  const first = translate();
  expect(first).toEqual([{ tabId: 1, label: 'en KEY {"num":2}' }]);
  // Each call passes a new array, so only the pipe's comparison by content can make the result
  // identical.
  expect(translate()).toBe(first);
  language = 'de';
  expect(translate()).toEqual([{ tabId: 1, label: 'de KEY {"num":2}' }]);
  expect(pipe.transform(undefined, 'label')).toBeUndefined();
});
