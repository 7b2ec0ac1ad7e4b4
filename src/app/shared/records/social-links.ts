/*
 * Draws a row of buttons, one for each social network that the record has a field for. The table
 * of networks drives the type of the record, the filter and the template, and a tap hands the link
 * and the network's base address to `LinkService`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { LinkService } from '../../core/device/link-service';

/**
 * The lower-case `name` also forms the icon's name: `LinkedIn` gives `logo-linkedin`. `as const`
 * keeps the field names as literals, which `SocialRecord` is built from.
 */
const networks = [
  { field: 'facebook', name: 'Facebook', profiles: 'https://www.facebook.com/' },
  { field: 'linked_in', name: 'LinkedIn', profiles: 'https://www.linkedin.com/company/' },
  { field: 'twitter', name: 'Twitter', profiles: 'https://twitter.com/' },
  { field: 'instagram', name: 'Instagram', profiles: 'https://www.instagram.com/' },
  { field: 'youtube', name: 'YouTube', profiles: 'https://www.youtube.com/@' },
] as const;

type SocialRecord = { [Field in (typeof networks)[number]['field']]?: string | false };

/** Buttons for the social networks of a record. A network without a link is grey. */
@Component({
  selector: 'app-social-links',
  imports: [IonButton, IonIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @for (network of shown(); track network.name) {
      @let link = record()[network.field];
      <ion-button
        fill="clear"
        [color]="link ? 'primary' : 'medium'"
        [attr.aria-label]="network.name"
        (click)="links.openLink_SocialNetworkLink(link, network.profiles)"
      >
        <ion-icon slot="icon-only" aria-hidden="true" [name]="'logo-' + network.name.toLowerCase()" />
      </ion-button>
    }
  `,
  styles: `
    :host {
      display: flex;
      justify-content: center;
    }
  `,
})
export class SocialLinks {
  protected readonly links = inject(LinkService);

  /** Networks for which the record has no field are hidden. */
  readonly record = input.required<SocialRecord>();

  /**
   * Tests whether the field exists, not its value: `{ facebook: false }` keeps a grey Facebook
   * button, while `{}` shows none.
   */
  protected readonly shown = computed(() => networks.filter(({ field }) => field in this.record()));
}
