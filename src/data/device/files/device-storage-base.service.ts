import { Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Directory, Filesystem } from '@capacitor/filesystem';

/** Directories in the app's data directory. */
export const DeviceStorageDirectory = { FLASHCARD_IMAGES: 'flashcard_images' } as const;

/**
 * Files that the device keeps for offline use. Only their paths below the data directory are stored: an update of the
 * app can move that directory.
 */
@Injectable({ providedIn: 'root' })
export class DeviceStorageBaseService {
  /** What the web view can load. */
  async getSourcePathForRelativePath(relativePath: string): Promise<string> {
    const { uri } = await Filesystem.getUri({ directory: Directory.Data, path: relativePath });
    return Capacitor.convertFileSrc(uri);
  }

  async checkFileWithRelativePathExists(relativePath: string): Promise<boolean> {
    try {
      await Filesystem.stat({ directory: Directory.Data, path: relativePath });
      return true;
    } catch (error) {
      if (isNotFound(error)) return false;
      throw error;
    }
  }

  /** Everything in the app's data directory. */
  async wipeAllDeviceStorageData(): Promise<void> {
    const { files } = await Filesystem.readdir({ directory: Directory.Data, path: '' });
    await Promise.all(
      files.map(({ name: path, type }) =>
        type === 'directory'
          ? Filesystem.rmdir({ directory: Directory.Data, path, recursive: true })
          : Filesystem.deleteFile({ directory: Directory.Data, path }),
      ),
    );
  }
}

/** The part for browsers has no codes. */
function isNotFound(error: unknown): boolean {
  const { code, message } = error as { code?: string; message?: string };
  return code === 'OS-PLUG-FILE-0008' || /does not exist/i.test(message ?? '');
}
