import { inject, Injectable } from '@angular/core';
import { FileSaveService } from '../../core/device/file-save-service';
import { UserText } from '../../core/dialogs/user-text';
import { OdooService } from '../../core/server/odoo-service';

/** Downloads files from the server, saves them on the phone and opens them. */
@Injectable({ providedIn: 'root' })
export class ServerFileService {
  private readonly odoo = inject(OdooService);
  private readonly files = inject(FileSaveService);

  /**
   * Rejects, without saving anything, if the response isn't of the given type or, without `type`, if it is a web page.
   * Login pages and Wi-Fi portals answer with status 200 too, and must not replace a file that was saved earlier.
   */
  async saveandOpen(path: string, name: string, type?: string): Promise<void> {
    const content = await this.odoo.sendRequestGet(path);
    if (!(content instanceof Blob) || !content.size) throw new UserText();
    if (type ? !content.type.startsWith(type) : content.type.startsWith('text/html')) throw new UserText();
    await this.files.saveandOpenFile(content, name).catch(() => Promise.reject(new UserText('COMUN_LOADING_ERROR')));
  }
}
