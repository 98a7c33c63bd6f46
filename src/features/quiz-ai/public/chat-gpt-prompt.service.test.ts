/*
 * Checks how prompts are built in production and in builds for developers, with the real templates
 * and local storage. Each test makes its own service through create, which fixes the production
 * flag and starts from empty storage.
 */
import { TestBed } from '@angular/core/testing';
import { environment } from '@/core/config/environment';
import { EnvironmentBase } from '@/core/config/environment.base';
import { provideTexts } from '@/core/i18n/texts.testing';
import { ChatGptPromptService } from './chat-gpt-prompt.service';

describe('ChatGptPromptService', () => {
  // The typed answer is a trap twice over: {language} would be filled if replaced text were
  // scanned again, and $& would be expanded if it were passed to replace as a plain string.
  const message = {
    role: 'user',
    template: 'exam_review',
    values: { language: 'German', user_answer: '{language} $&' },
  };

  function create(production: boolean): ChatGptPromptService {
    localStorage.clear();
    TestBed.configureTestingModule({
      providers: [{ provide: EnvironmentBase, useValue: { ...environment, production } }, provideTexts()],
    });
    return TestBed.inject(ChatGptPromptService);
  }

  it('leaves the prompt to the backend in production', () => {
    expect(create(true).getChatGptInput(message as never, { shouldTransformToContent: true })).toBe(message);
  });

  it('puts in what the user typed exactly as it is', () => {
    const input = create(false).getChatGptInput(message as never, { shouldTransformToContent: true });
    expect(input).toMatchObject({ role: 'user', content: expect.stringContaining('my answer: {language} $&\n') });
    expect(input).toMatchObject({ content: expect.stringContaining('Review it in German.') });
  });

  it('takes the text of developers until they want the default back', () => {
    const service = create(false);
    localStorage.setItem('topics_suggestions', '{school}, {school} and {text}');
    // Only the first {school} is filled, as each placeholder counts once; {text} stays because
    // this template does not know it.
    expect(service.getFormattedPromptMessage('topics_suggestions', { school: 'ETH' })).toBe('ETH, {school} and {text}');
    service.setPromptDefaults();
    expect(service.getFormattedPromptMessage('topics_suggestions')).toContain('list 10 topics for {studyset_name}');
  });
});
