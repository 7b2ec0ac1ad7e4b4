/*
 * Describes the form for the user's own partner record; the base class and `EditForm` work from
 * this description. `getItem` supplies the stored values, `set` takes changes and keeps country,
 * state and city consistent, and `complete` adjusts the values for saving. `leave` then returns to
 * the account page with a newly read profile. The country list feeds the state list, so the two
 * depend on the same choice.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { PictureService } from '../core/device/picture-service';
import { RecordGone } from '../core/dialogs/user-text';
import { fields } from '../core/server/field-list';
import { Many2onePair } from '../core/server/records';
import { BackOfficeEditPage } from '../form/back-office-edit-page';
import { EditForm } from '../form/edit-form';
import { FormSection } from '../form/form-field';
import { toIds, Values } from '../form/form-values';
import { StateList } from '../form/state-list';
import { WholeList } from '../form/whole-list';
import { ProfileDataService } from './profile-data-service';

/**
 * The two pictures of the form are not in this list. Their fields show the stored picture through
 * an address of its own, so the image data isn't read with the record.
 */
export const PROFILE_EDIT_FIELDS = fields(`
  name comment phone mobile fax email website sex facebook instagram twitter street street2 zip country_id
  state_id city
`);

/** The form of the user's own profile. */
@Component({
  selector: 'app-profile-edit',
  imports: [EditForm],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: '<app-edit-form [form]="this" />',
})
export class ProfileEditPage extends BackOfficeEditPage {
  private readonly getDataProfile = inject(ProfileDataService);
  private readonly pictures = inject(PictureService);

  /**
   * Must stand before `sections`, whose initializer builds the picture addresses from it. Class
   * fields are initialized from top to bottom, and the same holds for the two lists below.
   */
  private readonly partner = Number(this.id);

  readonly title = 'GENERIC_GROUP_EDIT_TITLE';
  protected readonly DATA_MODEL = 'res.partner';
  protected readonly DATA_FIELDS = PROFILE_EDIT_FIELDS;
  protected override readonly refusalMessage = 'EVENT_LIST_PERMISION_ERROR';

  /**
   * A limit of 0 lifts Odoo's default limit for `name_search`, so the list isn't cut off. The
   * second function picks the country that is proposed when the profile has none; it compares the
   * exact name, including the accent.
   */
  private readonly country_ids = new WholeList(
    () => this.odoo.callList<Many2onePair>('res.country', 'name_search', [], { limit: 0 }),
    ([, name]) => name === 'México',
  );
  /**
   * Asks for the shown country and not just the stored one, so a proposed country also determines
   * the states. The function is evaluated later, when `data` may still be empty, hence the `?.`.
   */
  private readonly state_ids = new StateList(() => this.country_ids.shown(this.data()?.['country_id']));

  readonly sections: readonly FormSection[] = [
    {
      title: 'MYPROFILE_EDIT_LABEL_PERSONAL_INFO',
      fields: [
        { name: 'name', label: 'SOCIAL_COMUN_NAME', required: true, hintsAtOnce: true },
        { name: 'comment', label: 'SOCIAL_COMUN_DESCRIPTION', type: 'area', rows: 3 },
        { name: 'phone', label: 'PROFILE_VIEW_LABEL_PHONE_PH', type: 'tel' },
        { name: 'mobile', label: 'PROFILE_VIEW_LABEL_MOBILE', type: 'tel' },
        { name: 'fax', label: 'PROFILE_VIEW_LABEL_FAX', type: 'tel' },
        { name: 'email', label: 'PROFILE_VIEW_LABEL_EMAIL', type: 'email', required: true, hintsAtOnce: true },
        { name: 'website', label: 'PROFILE_VIEW_LABEL_WEBSITE', type: 'url' },
        {
          name: 'sex',
          label: 'PROFILE_VIEW_LABEL_SEX',
          type: 'radio',
          options: [
            { value: 'm', label: 'PROFILE_VIEW_SELECT_SEX_M' },
            { value: 'f', label: 'PROFILE_VIEW_SELECT_SEX_F' },
          ],
        },
        { name: 'facebook', label: 'Facebook', type: 'url' },
        { name: 'instagram', label: 'Instagram', type: 'url' },
        { name: 'twitter', label: 'Twitter', type: 'url' },
        {
          name: 'image',
          label: 'GENERIC_GROUP_EDIT_LABEL_IMAGE',
          type: 'picture',
          stored: this.getDataProfile.getCommunityImgViewTop(this.partner, 84, 84),
        },
        {
          name: 'cover_image',
          label: 'MYPROFILE_EDIT_LABEL_BACKGROUND',
          type: 'picture',
          stored: this.pictures.getImageURL(this.partner, 'res.partner', 'cover_image', 140, 0),
        },
      ],
    },
    {
      title: 'MYPROFILE_EDIT_LABEL_DOMICILE_DATA',
      fields: [
        { name: 'street', label: 'PROFILE_VIEW_LABEL_ADDRESS_PH1' },
        { name: 'street2', label: 'PROFILE_VIEW_LABEL_ADDRESS_PH2' },
        { name: 'zip', label: 'PROFILE_VIEW_LABEL_ADDRESS_PH3' },
        { name: 'country_id', label: 'PROFILE_VIEW_LABEL_ADDRESS_PH5', list: this.country_ids },
        { name: 'state_id', label: 'PROFILE_VIEW_LABEL_STATE', list: this.state_ids },
        { name: 'city', label: 'PELARIN_PRODUCT_TXN_txn_lodging_zone_city' },
      ],
    },
  ];

  /** A new country clears state and city, which belong to the old one. */
  override set(name: string, value: unknown): void {
    // The new country is stored before the dependent fields are cleared. Clearing goes through
    // `super.set`, which bypasses the country check of this override.
    super.set(name, value);
    if (name !== 'country_id') return;
    super.set('state_id', null);
    super.set('city', null);
  }

  protected override async getItem(): Promise<Values> {
    const context = { perm_action: 'app_partner_chat' };
    const [record] = await this.odoo.read<Values>(this.DATA_MODEL, [this.id], this.DATA_FIELDS, true, context);
    // Odoo answers with a list. If it is empty, `record` is undefined and the form gets a
    // `RecordGone` error instead of blank fields.
    return record ?? Promise.reject(new RecordGone());
  }

  protected async getDefault(): Promise<Values> {
    return {};
  }

  protected override complete(values: Values): Values {
    // Relies on the record having been loaded, as there is nothing to save before that.
    const { country_id } = this.data()!;
    // Save the proposed country even if the user has changed nothing.
    if (!country_id) values['country_id'] = toIds(this.country_ids.shown(country_id)) || undefined;
    // A picture without a value is skipped. One that has a value is replaced by the result of
    // `subStringBase64`, in the same object that is returned.
    for (const name of ['image', 'cover_image']) {
      if (values[name]) values[name] = this.pictures.subStringBase64(values[name] as string);
    }
    return values;
  }

  protected override leave(): void {
    // Renews the images before the account page is opened, since that page shows the same partner.
    this.pictures.renewImages(this.partner, this.DATA_MODEL);
    // Reads the profile again, so the saved changes are visible. It arrives marked with
    // `firstTime`, which keeps the account page from requesting the same data once more.
    void this.getDataProfile.openItemView(this.partner);
  }
}
