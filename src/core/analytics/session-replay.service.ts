import type LogRocket from 'logrocket';
import { Injectable, InjectionToken, inject } from '@angular/core';
import { EnvironmentBase } from '@/core/config/environment.base';
import { hideSecrets } from '@/core/errors/hide-secrets';

type LogRocketClient = Pick<typeof LogRocket, 'init' | 'identify'>;

export const LogRocketLoaderToken = new InjectionToken<() => Promise<LogRocketClient>>('LogRocket Loader', {
  providedIn: 'root',
  factory: () => async () => (await import('logrocket')).default,
});

/** Lets the makers see again how somebody used the app. The outside client loads at the first recording. */
@Injectable({ providedIn: 'root' })
export class SessionReplayService {
  private readonly loadClient = inject(LogRocketLoaderToken);
  private readonly id = inject(EnvironmentBase).LOGROCKET_ID;
  private client?: Promise<LogRocketClient>;

  readonly isAvailable = !!this.id;

  /** Goes on until the app ends; a second start only names the user and the flow anew. */
  async record(userId: number, recordingFlow: string): Promise<void> {
    this.client ??= this.start();
    (await this.client).identify(String(userId), { recordingFlow });
  }

  private async start(): Promise<LogRocketClient> {
    const client = await this.loadClient();
    client.init(this.id, {
      // Requests carry the user's token and, at a login, the password
      network: { isEnabled: false },
      // As does the address that a link from an e-mail opens
      browser: { urlSanitizer: (url) => hideSecrets(url) },
      // A password that somebody has revealed is plain text for the client
      dom: { redactSelectors: ['[autocomplete$="password"]'] },
    });
    return client;
  }
}
