import { Directive, inject, OnInit, signal } from '@angular/core';
import { LoadingService } from '../../core/dialogs/loading-service';
import { dayjs } from '../../core/language/dates';
import { OdooService } from '../../core/server/odoo-service';
import { FieldHolder, FormSection } from '../../form/form-field';
import { Values } from '../../form/form-values';
import { ViewToolbarButton } from '../../shared/view-toolbar-component';
import { runButton } from '../common/run-button';
import { ServerFileService } from './server-file-service';

interface ReportFile {
  filename: string | false;
}

/** A report that the server makes as a file: each kind tells what can be chosen for it, `ReportForm` draws it. */
@Directive()
export abstract class ReportPage implements FieldHolder, OnInit {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  private readonly files = inject(ServerFileService);

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly sections: readonly FormSection[];
  /** The server's wizard for the report. */
  protected abstract readonly model: string;
  /** What is read of the file before it is fetched. */
  protected readonly fileFields: readonly string[] = ['filename'];

  /** What the wizard will be told. */
  private readonly reportNEW = signal<Values>({});
  readonly data = this.reportNEW.asReadonly();

  readonly foot_buttons: readonly ViewToolbarButton[] = [
    { label: 'CRM_ACCOUNTING_RPT_BTN_DOWNLOAD', ask: true, handler: () => this.onClick_download() },
  ];

  /** What the form begins with, besides the entries of today that have been posted. */
  protected abstract defaults(): Values;

  /** Reads what can be chosen from. */
  protected getReportData?(): Promise<unknown>;

  /** What is chosen, as the server takes it; undefined while there is nothing to make a report of. */
  protected getValues(): Values | undefined {
    return this.data();
  }

  ngOnInit(): void {
    // The server reads the day alone, and takes it as it is written.
    const now = dayjs().format('YYYY-MM-DDTHH:mm:ss.SSS[Z]');
    this.reportNEW.set({ target_move: 'posted', date_from: now, date_to: now, ...this.defaults() });
    void this.getReportData?.();
  }

  set(name: string, value: unknown): void {
    this.reportNEW.update((data) => ({ ...data, [name]: value }));
  }

  private async onClick_download(): Promise<void> {
    const values = this.getValues();
    if (values) await this.loading.during(() => this.download(values));
  }

  private async download(values: Values): Promise<void> {
    const { odoo, model } = this;
    const wizard = await odoo.objectSave(model, values);
    const context = odoo.getContext();
    const made = await runButton<{ res_id?: number }>(odoo, model, 'check_report', wizard, context, context.uid);
    const id = Number(made.res_id);
    const [file] = id ? await odoo.read<ReportFile>('base.file.report', [id], this.fileFields) : [];
    if (!file?.filename) return Promise.reject();
    const name = encodeURIComponent(file.filename);
    await this.files.saveandOpen(`/web/content/base.file.report/${id}/file/${name}`, file.filename);
  }
}
