import { Injectable } from '@angular/core';
import { saveAndOpen } from './files';

@Injectable({ providedIn: 'root' })
export class FileSaveService {
  /** Rejects when the file could not be written or opened. */
  async saveandOpenFile(content: Blob, name: string): Promise<void> {
    // The name may come from the server and must not lead into another folder.
    await saveAndOpen(content, name.split(/[\\/]/).pop()!);
  }
}
