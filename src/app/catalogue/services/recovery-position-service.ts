import { inject, Injectable } from '@angular/core';
import { PositionRecord } from '../../core/server/records';
import { LocalConfigService } from '../../core/settings/local-config-service';

const storageKey = 'objectpositionrecovery';

/** Remembers, over a restart too, which page to reopen once somebody has signed in. */
@Injectable({ providedIn: 'root' })
export class RecoveryPositionService {
  private readonly localConfig = inject(LocalConfigService);

  setPosition(position: PositionRecord): void {
    this.localConfig.setObject(storageKey, position);
  }

  getPosition(): PositionRecord | null {
    return this.localConfig.getObject<PositionRecord>(storageKey);
  }

  removePosition(): void {
    this.localConfig.removeObject(storageKey);
  }
}
