import { ChangeDetectionStrategy, Component, ElementRef, inject, input, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { BehaviorSubject, filter, fromEvent, map, of, switchMap, take, timer } from 'rxjs';
import { LoadingService } from '../../core/dialogs/loading-service';
import { isRefusal } from '../../core/server/server-error';
import { InfoBoxComponent } from './info-box-component';

/** True while the app is in the background, and for a moment after the return, in which the phone connects again. */
const isAway = new BehaviorSubject(document.hidden);
fromEvent(document, 'visibilitychange')
  .pipe(switchMap(() => (document.hidden ? of(true) : timer(1500).pipe(map(() => false)))))
  .subscribe(isAway);

/** A notice in place of data that failed to load, with a button to try again. */
@Component({
  selector: 'app-load-error-box',
  imports: [InfoBoxComponent, TranslatePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { style: 'display: block' },
  template: `
    <app-info-box
      iconName="cloud-outline"
      [msgText]="getText()"
      [hideBtn]="!canReload()"
      [btnText]="'COMUN_BTN_RELOAD' | translate"
      (btnClicked)="reload.emit()"
    />
  `,
})
export class LoadErrorBox {
  private readonly loading = inject(LoadingService);

  readonly canReload = input(true);
  /** Without it, the text blames the connection, or repeats what an open alert says about a crash. */
  readonly error = input<unknown>();
  /** Read at once, because it is gone when the alert closes. */
  private readonly shownCrash = this.loading.shownCrash;
  readonly reload = output<void>();

  constructor() {
    // An iPhone ends the requests of an app in the background. Some of them fail only after the return.
    if (!isAway.value) return;
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    isAway
      .pipe(
        filter((away) => !away),
        take(1),
        // Pages below the visible one load when the user goes back to them. A loading overlay would take the focus from the
        // field in which the user types.
        filter(() => host.offsetHeight > 0 && !document.activeElement?.matches(':read-write')),
        filter(() => this.canReload() && !isRefusal(this.error())),
        switchMap(() => this.loading.hideError(this.getText())),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.reload.emit());
  }

  protected getText(): string {
    return this.loading.getReason(this.error() ?? this.shownCrash);
  }
}
