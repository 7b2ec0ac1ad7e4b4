/** Of the kit's overlays those that keep the user from the page; on their way out they take no taps any more. */
const leaving = ':is(ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover)[style*="pointer-events"]';

const dialogs = 'ion-alert, ion-action-sheet, ion-modal, ion-popover';

let coming = 0;

/** A second tap would open the same once more: the page takes none until the dialog is there. */
function holdTaps(dialogs: 1 | -1): void {
  coming += dialogs;
  document.body.classList.toggle('dialog-coming', coming > 0);
}

/** A dialog that opens or closes beside one on its way out would leave the page hidden from screen readers. */
export async function untilNoneLeaves(): Promise<void> {
  // Their events come a little too early to go by.
  while (document.querySelector(leaving)) await new Promise((resolve) => setTimeout(resolve, 10));
}

/**
 * Opens whatever lies over a page and waits for an answer; no other way leads there. The next one comes when the one
 * before has gone: else the focus would not find back to the page either.
 */
export async function openDialog<Dialog extends { present(): Promise<void> }>(
  create: () => Dialog | Promise<Dialog>,
): Promise<Dialog> {
  holdTaps(1);
  try {
    await untilNoneLeaves();
    const dialog = await create();
    // eslint-disable-next-line no-restricted-syntax -- This is the one place.
    await dialog.present();
    return dialog;
  } finally {
    holdTaps(-1);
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

/** Opens it and answers how it closes, which it may do as soon as it is there. */
export async function untilClosed<Data>(create: () => Promise<Question>): Promise<Answer<Data>> {
  let closed!: Promise<Answer<Data>>;
  await openDialog(async () => {
    const dialog = await create();
    closed = dialog.onWillDismiss<Data>();
    return dialog;
  });
  return closed;
}

/** Leaves nothing over the next page. As a `handler` closes them, no dialog asks whether what was typed may be lost. */
export async function closeDialogs(role: 'handler' | 'backdrop'): Promise<void> {
  const open = [...document.querySelectorAll<HTMLIonModalElement>(dialogs)].reverse();
  for (const dialog of open) await dialog.dismiss(undefined, role);
}
