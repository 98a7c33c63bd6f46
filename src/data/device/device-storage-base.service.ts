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
  private dataDirectory?: Promise<string>;

  /** What the web view can load. */
  async getSourcePathForRelativePath(relativePath: string): Promise<string> {
    this.dataDirectory ??= Filesystem.getUri({ directory: Directory.Data, path: '' }).then(({ uri }) => uri);
    return Capacitor.convertFileSrc((await this.dataDirectory).replace(/\/$/, '') + relativePath);
  }

  async checkFileWithRelativePathExists(relativePath: string): Promise<boolean> {
    return !!(await ignoreNotFound(Filesystem.stat({ directory: Directory.Data, path: relativePath })));
  }

  /** Replaces a file of that name, and makes its directory. */
  async writeFile(relativePath: string, content: Blob): Promise<void> {
    const data = await toBase64(content);
    await Filesystem.writeFile({ directory: Directory.Data, path: relativePath, data, recursive: true });
  }

  /** One that is gone already is no failure. */
  async deleteFile(relativePath: string): Promise<void> {
    await ignoreNotFound(Filesystem.deleteFile({ directory: Directory.Data, path: relativePath }));
  }

  /** With all that it holds. */
  async deleteDirectory(relativePath: string): Promise<void> {
    await ignoreNotFound(Filesystem.rmdir({ directory: Directory.Data, path: relativePath, recursive: true }));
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

async function ignoreNotFound<Result>(call: Promise<Result>): Promise<Result | undefined> {
  try {
    return await call;
  } catch (error) {
    if (/does not exist/i.test((error as Error).message)) return undefined;
    throw error;
  }
}

/** The phone takes no other form. */
function toBase64(content: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '');
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(content);
  });
}
