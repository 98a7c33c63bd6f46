/*
 * Asks a proxy for the names of the branches and for a zip archive of translation files.
 * `download` passes the bytes to `unpack` within the stream, so a broken archive reaches the
 * subscriber as an error and not as half a map.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { strFromU8, unzipSync } from 'fflate';
import { Observable, map } from 'rxjs';
import { EnvironmentBase } from '@/core/config/environment.base';
import { TranslationTree } from '@/core/i18n/translation-tree';
import { PlatformService } from '@/core/platform/platform.service';

/** Texts by the name of their file, such as "de-school". */
export type LokaliseMaps = Readonly<Record<string, TranslationTree>>;

/** The newest texts of the translators. The proxy is no part of the backend and must not get the user's token. */
@Injectable({ providedIn: 'root' })
export class LokaliseService {
  private readonly http = inject(HttpClient);
  private readonly platformService = inject(PlatformService);
  private readonly proxyUrl = inject(EnvironmentBase).TRANSLATION_PROXY_URL;

  getBranches(): Observable<readonly string[]> {
    return this.http
      .get<unknown>(this.proxyUrl, {
        params: { action: 'branches' },
        headers: { 'Content-Type': 'application/json' },
      })
      .pipe(map((answer) => (Array.isArray(answer) ? answer : [])));
  }

  /**
   * Names are joined by commas, as in `de,de-school`. An empty branch adds no parameter at all.
   */
  download(names: readonly string[], branch: string): Observable<LokaliseMaps> {
    const platform = this.platformService.getCurrentPlatform() === 'mobile' ? 'Mobile' : 'WebApp';
    return this.http
      .get(this.proxyUrl, {
        params: { action: 'download', platform, languages: names.join(), ...(branch && { branch }) },
        headers: { Accept: 'application/zip' },
        responseType: 'arraybuffer',
      })
      .pipe(map((archive) => unpack(new Uint8Array(archive))));
  }
}

function unpack(archive: Uint8Array): LokaliseMaps {
  // Folders are entries of their own in a zip archive, with a path that ends in a slash and no
  // JSON to parse.
  const files = Object.entries(unzipSync(archive)).filter(([path]) => !path.endsWith('/'));
  // Cuts the path at its first dot: `de-school.json` becomes `de-school`. A single file with
  // invalid JSON throws and so fails the whole download.
  return Object.fromEntries(files.map(([path, content]) => [path.split('.', 1)[0], JSON.parse(strFromU8(content))]));
}
