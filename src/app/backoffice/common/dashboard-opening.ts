/*
 * Hands a dashboard two signals, both false at first, and fills them in the callback given to
 * onPageOpened: one from the navigation state, the other from the user's groups. It has to be
 * called in an injection context.
 */
import { inject, signal } from '@angular/core';
import { environment } from '../../../environments/environment';
import { LoadingService } from '../../core/dialogs/loading-service';
import { BackBtnState } from '../../core/navigation/navigation-states';
import { onPageOpened } from '../../core/navigation/on-page-opened';
import { UserService } from '../../core/session/user-service';

/** What a dashboard learns whenever it is opened: how it was reached, and whether its user keeps the accounts. */
export function injectDashboardOpening() {
  const users = inject(UserService);
  const loading = inject(LoadingService);
  const have_backButton = signal(false);
  const showAccounting = signal(false);

  onPageOpened<BackBtnState>(async (state) => {
    have_backButton.set(!!state?.backbtn);
    // Taken back before the wait, so an earlier true does not outlast a failed read.
    showAccounting.set(false);
    try {
      const user = await users.getUser();
      if (user.grups) showAccounting.set(users.belongsGroup(user, environment.accountingGroup));
    } catch (error) {
      await loading.showError(error);
    }
  });

  return { have_backButton, showAccounting };
}
