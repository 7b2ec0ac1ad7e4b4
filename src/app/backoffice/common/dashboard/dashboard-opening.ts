import { inject, signal } from '@angular/core';
import { environment } from '../../../../environments/environment';
import { LocalUser } from '../../../core/database/local-user';
import { LoadingService } from '../../../core/dialogs/loading-service';
import { BackBtnState } from '../../../core/navigation/navigation-states';
import { injectOpeningState } from '../../../core/navigation/opening-state';
import { UserService } from '../../../core/session/user-service';

/** The state of a dashboard: whether it has a back button, and whether the user may see the accounting lists. */
export function injectDashboardOpening() {
  const users = inject(UserService);
  const loading = inject(LoadingService);
  const have_backButton = signal(!!injectOpeningState<BackBtnState>()?.backbtn);
  const showAccounting = signal(false);

  const showForUser = (user: LocalUser) =>
    showAccounting.set(!!user.grups && users.belongsGroup(user, environment.accountingGroup));
  users.getUser().then(showForUser, (error) => loading.showError(error));

  return { have_backButton, showAccounting };
}
