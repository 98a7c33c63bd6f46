import { OperatorFunction, filter, map, pipe, tap } from 'rxjs';
import { UploadEvent } from '@/core/http/base.service';

/** Tells the progress of an upload, in percent, and passes on its result alone. */
export function mapUploadProgress<Result>(
  onProgress: (percent: number) => void,
): OperatorFunction<UploadEvent<Result>, Result> {
  return pipe(
    tap(({ progress }) => onProgress(progress)),
    map(({ result }) => result),
    filter((result) => result !== undefined),
  );
}
