import { Directive, inject, OnInit, signal } from '@angular/core';
import { LoadingService } from '../../core/dialogs/loading-service';
import { UserText } from '../../core/dialogs/user-text';
import { dayjs } from '../../core/language/dates';
import { reportTimeout } from '../../core/server/odoo-rpc-client';
import { OdooService } from '../../core/server/odoo-service';
import { FieldHolder, FormSection } from '../../form/form-field';
import { Values } from '../../form/form-values';
import { ViewToolbarButton } from '../../shared/toolbars/view-toolbar-component';
import { runButton } from '../common/server/run-button';
import { ServerFileService } from './server-file-service';

interface ReportFile {
  filename: string | false;
}

/** Base of the report pages. Subclasses define the form, the server creates the report as a file. */
@Directive()
export abstract class ReportPage implements FieldHolder, OnInit {
  protected readonly odoo = inject(OdooService);
  protected readonly loading = inject(LoadingService);
  private readonly files = inject(ServerFileService);

  /** A translation key. */
  abstract readonly title: string;
  abstract readonly sections: readonly FormSection[];
  /** The server's wizard that creates the report. */
  protected abstract readonly model: string;
  /** Fields of the created file that are read before the download. */
  protected readonly fileFields: readonly string[] = ['filename'];

  /** The values of the form, which are sent to the wizard. */
  private readonly reportNEW = signal<Values>({});
  readonly data = this.reportNEW.asReadonly();

  readonly foot_buttons: readonly ViewToolbarButton[] = [
    { label: 'CRM_ACCOUNTING_RPT_BTN_DOWNLOAD', ask: true, handler: () => this.onClick_download() },
  ];

  /** Initial values. They override the general ones for the dates and the entries to include. */
  protected abstract defaults(): Values;

  /** Loads the selection lists of the form. */
  protected getReportData?(): Promise<unknown>;

  /** The form's values in the format of the server. Undefined if a required choice is missing. */
  protected getValues(): Values | undefined {
    return this.data();
  }

  ngOnInit(): void {
    // Local time, but marked as UTC: the server reads only the day and must not convert it.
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
    const made = await runButton<{ res_id?: number }>(
      odoo,
      model,
      'check_report',
      wizard,
      context,
      context.uid,
      reportTimeout,
    );
    const id = Number(made.res_id);
    const [file] = id ? await odoo.read<ReportFile>('base.file.report', [id], this.fileFields) : [];
    if (!file?.filename) throw new UserText();
    const name = encodeURIComponent(file.filename);
    await this.files.saveandOpen(`/web/content/base.file.report/${id}/file/${name}`, file.filename);
  }
}
