import { Injectable, inject } from '@angular/core';
import { EnvironmentBase } from '@/core/config/environment.base';
import { SupportedLanguage } from '@/core/i18n/languages';
import { TranslationService } from '@/core/i18n/translation.service';
import { ChatContentMessage, ChatTemplateMessage } from '../chat-messages';
import { PromptTemplate, PromptTemplateKey, PromptTemplates } from '../prompt-templates';

/** The languages as prompts name them. */
const PromptLanguageNames: Readonly<Record<SupportedLanguage, string>> = {
  en: 'English',
  'en-gb': 'English',
  de: 'German',
  es: 'Spanish',
  fr: 'French',
  it: 'Italian',
  pt: 'Portuguese',
  tr: 'Turkish',
};

/** Builds what the AI is asked. Developers can edit the prompts in local storage, as plain text under their keys. */
@Injectable({ providedIn: 'root' })
export class ChatGptPromptService {
  private readonly environment = inject(EnvironmentBase);
  private readonly translationService = inject(TranslationService);

  /** The backend fills the template, unless a build for developers wants to try out its own text. */
  getChatGptInput(
    message: ChatTemplateMessage,
    { shouldTransformToContent = false } = {},
  ): ChatTemplateMessage | ChatContentMessage {
    if (this.environment.production || !shouldTransformToContent) return message;
    return { role: message.role, content: this.getFormattedPromptMessage(message.template, message.values) };
  }

  /** For the values of a template. */
  getLanguageParam(): { language: string } {
    return { language: PromptLanguageNames[this.translationService.currentLanguage] };
  }

  getFormattedPromptMessage(key: PromptTemplateKey, values?: ChatTemplateMessage['values']): string {
    const template: PromptTemplate = PromptTemplates[key];
    const text = localStorage.getItem(key) || template.text;
    if (!values) return text;
    const open = new Set(template.placeholders);
    // In one go, and each placeholder once: what the user typed may hold braces itself
    return text.replace(/\{(\w+)\}/g, (placeholder, name: string) =>
      open.delete(name) ? String(values[name] ?? '') : placeholder,
    );
  }

  /** Replaces what developers have edited. */
  setPromptDefaults(): void {
    for (const [key, { text }] of Object.entries(PromptTemplates)) localStorage.setItem(key, text);
  }
}
