/*
 * Sends chat requests to the backend and unwraps the replies into plain messages. The test
 * question for developers takes the same path, with browser dialogs for input and output and a
 * loading indicator in between.
 */
import { Injectable, inject } from '@angular/core';
import { Observable, firstValueFrom, map } from 'rxjs';
import { LoggerService } from '@/core/errors/logger.service';
import { AI_TIME_LIMIT, BaseService } from '@/core/http/base.service';
import { LoadingService } from '@/ui/overlays/loading/loading.service';
import { ChatContentMessage, ChatRequest } from '../chat-messages';

/** The conversation with the AI through the backend. */
@Injectable({ providedIn: 'root' })
export class GenericChatGptService {
  private readonly baseService = inject(BaseService);
  private readonly loadingService = inject(LoadingService);
  private readonly loggerService = inject(LoggerService);

  /**
   * Keeps the order of the choices and gives an empty list when there are none. Errors are left to
   * the caller.
   */
  getChatCompletions(request: ChatRequest): Observable<ChatContentMessage[]> {
    return this.baseService
      .post<{ choices: { message: ChatContentMessage }[] }>('ai/chat/generic/', request, { timeLimit: AI_TIME_LIMIT })
      .pipe(map(({ choices }) => choices.map(({ message }) => message)));
  }

  /** For developers, who see whether the AI can be reached. */
  async askTestQuestion(): Promise<void> {
    const question = window.prompt('Enter your question');
    // Both a cancelled prompt, which gives null, and an empty input end here, before the loading
    // indicator appears.
    if (!question) return;
    this.loadingService.showLoading();
    let answer: string;
    try {
      const style = 'Answer all questions as a wise old wizard in a film would speak.';
      const messages = [style, question].map((content) => ({ role: 'user' as const, content }));
      const [reply] = await firstValueFrom(this.getChatCompletions({ messages, feature: 'devtest' }));
      // Covers no reply at all as well as one without content; the catch below turns it into the
      // text shown.
      if (!reply?.content) throw new Error('No answer found');
      answer = reply.content;
    } catch (error) {
      this.loggerService.error(error);
      answer = `An error occurred: ${(error as Error).message}`;
    }
    // Reached after success and failure alike, and before the alert, which halts the script until
    // it is dismissed.
    this.loadingService.hideLoading();
    window.alert(answer);
  }
}
