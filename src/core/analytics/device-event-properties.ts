import { PlatformService } from '@/core/platform/platform.service';

/** What every outside service learns about the device. */
export function deviceEventProperties({ isTablet, isIOS }: PlatformService) {
  return { device: isTablet ? 'tablet' : 'phone', platform: isIOS ? 'iOS' : 'Android' } as const;
}
