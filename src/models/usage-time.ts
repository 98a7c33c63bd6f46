import { mapperOf } from '@/core/util/key-mapping';

/** How long the user has learned here, in seconds. */
export interface UsageTime {
  readonly secondsTotal: number;
  readonly secondsTotalMobile: number;
}

export const UsageTime = mapperOf<UsageTime>({
  secondsTotal: 'seconds_total',
  secondsTotalMobile: 'seconds_total_mobile',
});
