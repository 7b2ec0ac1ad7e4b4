import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { DialogService } from '../../src/app/core/dialogs/dialog-service';
import { BackOfficeEditPage } from '../../src/app/form/back-office-edit-page';
import { EditForm } from '../../src/app/form/edit-form';
import { FormSection } from '../../src/app/form/form-field';
import { Values } from '../../src/app/form/form-values';

/** A form that adds values before it saves, and changes the new record afterwards. */
@Component({
  selector: 'app-sample-form',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-edit-form [form]="this">
      <output>{{ priced().join(', ') }}</output>
    </app-edit-form>
  `,
})
class SampleForm extends BackOfficeEditPage {
  readonly title = 'Meeting';
  protected readonly DATA_MODEL = 'calendar.event';
  protected readonly DATA_FIELDS = [];
  protected override readonly refusal = 'COMUN_SAVE_DATA_ERROR';
  protected readonly priced = signal<unknown[]>([]);

  readonly sections: FormSection[] = [
    {
      fields: [
        { name: 'name', label: 'Name', required: true, note: 'As guests read it' },
        { name: 'start', label: 'Start', type: 'datetime', asDay: true },
        { name: 'stop', label: 'Stop', type: 'datetime', asDay: true, disabled: true },
        {
          name: 'duration',
          label: 'Duration',
          type: 'number',
          max: 23,
          done: () => this.priced.update((prices) => [...prices, this.data()?.['duration']]),
        },
      ],
    },
  ];

  protected getDefault = async () => ({ start: '2024-05-15 02:30:00', stop: '2024-05-15 04:00:00', duration: 0 });

  protected override complete(values: Values): Values {
    return { ...values, attendee_ids: [[0, false, { partner_id: 10 }]] };
  }

  protected override async create(values: Values): Promise<unknown> {
    const id = await super.create(values);
    return this.odoo.call(this.DATA_MODEL, 'write', [[id], { show_as: 'free' }]);
  }
}

@Component({
  selector: 'app-form-sample',
  imports: [IonButton, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <ion-button (click)="open()">Open</ion-button>
      <output>{{ answer() }}</output>
    </ion-content>
  `,
})
export class FormSample {
  private readonly dialogs = inject(DialogService);
  protected readonly answer = signal('');

  protected async open(): Promise<void> {
    const answer = await this.dialogs.ask(SampleForm, {}, { label: 'Meeting', cssClass: 'form-page' });
    this.answer.set(JSON.stringify(answer) ?? 'nothing');
  }
}
