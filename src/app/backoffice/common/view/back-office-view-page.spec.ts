/*
 * Tests the check that precedes each change of a record. A small page class calls `change` with a
 * record that the user has seen, while a stub of the server's `read` supplies the current state or
 * fails. The test then compares how often the action ran and which error came out.
 */
import { Directive, ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { CommunityMemberService } from '../../../communication/common/community-member-service';
import { LoadingService } from '../../../core/dialogs/loading-service';
import { RecordGone, UserText } from '../../../core/dialogs/user-text';
import { NavigationHistoryService } from '../../../core/navigation/navigation-history-service';
import { OdooService } from '../../../core/server/odoo-service';
import { TimeoutError, toServerError, unreadable } from '../../../core/server/server-error';
import { BackOfficeViewPage } from './back-office-view-page';
import { RecordChanges } from './record-changes';

const paper = { id: 5, stage_id: [2, 'Nueva'], room_ids: [7, 8], tag_ids: [1] };

@Directive()
class PaperViewPage extends BackOfficeViewPage<typeof paper> {
  readonly title = 'Paper';
  readonly VIEW_MODEL = 'paper';
  protected readonly VIEW_FIELDS = ['stage_id', 'room_ids', 'tag_ids'];
  /**
   * Leaves out tag_ids, so the first case can empty the tags and the change must still run.
   */
  protected override readonly decisiveFields = ['stage_id', 'room_ids'];
  protected rows = () => [];

  press = (action: () => Promise<unknown>) => this.change(paper, action);
}

describe('BackOfficeViewPage', () => {
  const fail = (error: unknown) => () => Promise.reject(error);

  // Each case has a name, the server's answer, whether the action runs, and the expected error. A
  // refused or unreadable answer lets the change go on, but a timeout stops it.
  it.each<[string, () => Promise<unknown>, boolean, unknown?]>([
    ['is unchanged', async () => [{ ...paper, tag_ids: [] }], true],
    ['has a stage whose name was translated', async () => [{ ...paper, stage_id: [2, 'New'] }], true],
    ['has its rooms in another order', async () => [{ ...paper, room_ids: [8, 7] }], true],
    ['cannot be read', fail(toServerError({})), true],
    ['is answered with a web page', fail(unreadable('JSON')), true],
    [
      'is in another stage',
      async () => [{ ...paper, stage_id: [3, 'Ganada'] }],
      false,
      new UserText('CRM_CHANGED_MEANWHILE'),
    ],
    ['was deleted', async () => [], false, new RecordGone()],
    ['gets no response', fail(new TimeoutError()), false, expect.any(TimeoutError)],
  ])('changes a record only if the user has seen its current state: it %s', async (_, read, isDone, error) => {
    const action = vi.fn(async () => true);
    const errors: unknown[] = [];
    // Collects the error and resolves to undefined, so after a failure `change` doesn't read the
    // record again.
    const succeeds = (work: () => Promise<unknown>) => work().catch((reason) => void errors.push(reason));
    const loading = { succeeds, showForPage: () => {}, hideForPage: () => {}, showError: () => {} };
    const use = (provide: unknown, useValue: object) => ({ provide, useValue });
    TestBed.configureTestingModule({
      providers: [
        use(ActivatedRoute, { snapshot: { params: { id: '5' } } }),
        use(Router, { currentNavigation: () => null }),
        use(OdooService, { read }),
        use(LoadingService, loading),
        use(ElementRef, new ElementRef(document.body)),
        use(RecordChanges, { add: () => {}, of: () => undefined }),
        ...[NavController, NavigationHistoryService, CommunityMemberService].map((service) => use(service, {})),
      ],
    });
    // The page calls `inject` in its field initializers, which works only inside an injection
    // context.
    const page = TestBed.runInInjectionContext(() => new PaperViewPage());
    // No record has been loaded, so `data()` is undefined and a failed check doesn't start another
    // read.
    await page.press(action);
    // After a successful action the page reads again with the same stub; if that fails, the error
    // goes to `showError`, not into `errors`.
    expect([action.mock.calls.length, errors]).toEqual([Number(isDone), error ? [error] : []]);
  });
});
