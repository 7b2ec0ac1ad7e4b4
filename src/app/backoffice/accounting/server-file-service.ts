import { inject, Injectable } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { FileSaveService } from '../../core/device/file-save-service';
import { OdooService } from '../../core/server/odoo-service';

/** Brings files of the server home: each is saved and opened. */
@Injectable({ providedIn: 'root' })
export class ServerFileService {
  private readonly odoo = inject(OdooService);
  private readonly files = inject(FileSaveService);
  private readonly translate = inject(TranslateService);

  /**
   * Rejects, and writes nothing, unless the answer is a file of this type; where none is told, of any but a page. Those
   * come with status 200 too, from a login or a hotel's Wi-Fi, and must not take the place of an older file.
   */
  async saveandOpen(path: string, name: string, type?: string): Promise<void> {
    const content = await this.odoo.sendRequestGet(path);
    if (!(content instanceof Blob) || !content.size) return Promise.reject();
    if (type ? !content.type.startsWith(type) : content.type.startsWith('text/html')) return Promise.reject();
    await this.files
      .saveandOpenFile(content, name)
      .catch(() => Promise.reject(this.translate.instant('COMUN_LOADING_ERROR')));
  }
}
