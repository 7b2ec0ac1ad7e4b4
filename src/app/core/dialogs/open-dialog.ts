const dialogs = 'ion-alert, ion-action-sheet, ion-modal, ion-popover';

/** Selects all that Ionic draws above the page. */
export const overlays = `${dialogs}, ion-loading`;

/** Selects the overlays that are closing: Ionic disables their pointer events first. */
const closingDialogs = `:is(${overlays})[style*="pointer-events"]`;

let openingDialogs = 0;

/** Covers the page. As a pseudo-element of `body`, the cover sometimes stayed on iPhones, and no tap worked any more. */
const cover = document.createElement('div');
cover.className = 'dialog-coming';

/** Blocks taps on the page until the dialog is open: a second tap would open it again. 1 blocks, -1 releases. */
function blockTaps(change: 1 | -1): void {
  openingDialogs += change;
  if (!openingDialogs) cover.remove();
  else if (!cover.isConnected) document.body.append(cover);
}

export const isDialogComing = () => cover.isConnected;

/** If a dialog opens or closes while another one is closing, the page stays hidden from screen readers. */
export async function waitForClosingDialogs(): Promise<void> {
  // Ionic's dismiss events fire slightly too early.
  while (document.querySelector(closingDialogs)) await new Promise((resolve) => setTimeout(resolve, 10));
}

/**
 * Opens a dialog, sheet or loading overlay; everything that covers a page is opened here. Waits until the previous one
 * has closed, or the focus would not return to the page.
 */
export async function openDialog<Dialog extends { present(): Promise<void> }>(
  create: () => Dialog | Promise<Dialog>,
): Promise<Dialog> {
  blockTaps(1);
  try {
    await waitForClosingDialogs();
    const dialog = await create();
    // eslint-disable-next-line no-restricted-syntax -- All other code calls `openDialog`.
    await dialog.present();
    return dialog;
  } finally {
    blockTaps(-1);
  }
}

interface Answer<Data> {
  data?: Data;
  role?: string;
}

interface Question {
  present(): Promise<void>;
  onWillDismiss<Data>(): Promise<Answer<Data>>;
}

/** Opens a dialog and resolves with its result. Listens before it opens, as the user may close it at once. */
export async function untilClosed<Data>(create: () => Promise<Question>): Promise<Answer<Data>> {
  let closed!: Promise<Answer<Data>>;
  await openDialog(async () => {
    const dialog = await create();
    closed = dialog.onWillDismiss<Data>();
    return dialog;
  });
  return closed;
}

/** Selection lists stay in the page while they are closed. */
export const isDialogOpen = () => !!document.querySelector(`:is(${dialogs}):not(.overlay-hidden)`);

/** Closes all dialogs, the topmost first. With the role `handler` none of them asks about unsaved input. */
export async function closeDialogs(role: 'handler' | 'backdrop'): Promise<void> {
  const open = [...document.querySelectorAll<HTMLIonModalElement>(dialogs)].reverse();
  for (const dialog of open) await dialog.dismiss(undefined, role);
}
