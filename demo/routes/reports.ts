/*
 * Builds the accounting downloads: general ledger and trial balance as spreadsheets, financial
 * statements and single entries as PDF files. For the first three, `getReport` finds the file
 * record and its wizard, and hands the wizard to the writer registered for its model. The writers
 * take their lines from `chosenLines`, group them with `byAccount` and total them with `sumOf`.
 * `printEntry` needs no wizard and reads the lines of one entry. Files are built anew for each
 * request, so a download shows the entries as they stand at that moment.
 */
import { Database, Domain, Row, Values } from '../orm/types';
import { Download, OdooFault, RouteCall, Routes } from '../server/types';
import { checkRights } from './dataset';
import { writePdf } from './pdf';
import { SheetRow, sheetType, writeSheet } from './spreadsheet';

/**
 * An entry line with its relations resolved. `journal` and `partner` are display names, and
 * `partner` is empty for lines without one.
 */
interface Line {
  account: Row;
  move: Row;
  journal: string;
  partner: string;
  name: string;
  debit: number;
  credit: number;
}

interface Sums {
  debit: number;
  credit: number;
}

/**
 * Rounds away the errors of binary fractions: 0.1 + 0.2 becomes 0.3. The 'not_zero' choice relies
 * on this, since a tiny remainder would count as a balance.
 */
const cents = (amount: number) => Math.round(amount * 100) / 100;
const dollars = (amount: number) => `${amount < 0 ? '-' : ''}$${Math.abs(amount).toFixed(2)}`;
const sumOf = (lines: Sums[]): Sums => ({
  debit: cents(lines.reduce((sum, { debit }) => sum + debit, 0)),
  credit: cents(lines.reduce((sum, { credit }) => sum + credit, 0)),
});
const balanceOf = ({ debit, credit }: Sums) => cents(debit - credit);

/**
 * A relation requested with a list of fields arrives as an array of rows, hence the `[0]`. One
 * requested by name arrives as a pair of id and name, hence the `[1]`.
 */
function readLines(db: Database, domain: Domain): Line[] {
  const fields = ['name', 'debit', 'credit', 'partner_id', { account_id: ['name', 'code'] }];
  const lines = db
    .model('account.move.line')
    .searchRead(domain, [...fields, { move_id: ['name', 'date', 'journal_id'] }]);
  return lines.map(({ account_id, move_id, partner_id, name, debit, credit }) => {
    const [move] = move_id as Row[];
    return {
      account: (account_id as Row[])[0],
      move,
      journal: (move['journal_id'] as string[])[1],
      partner: partner_id ? (partner_id as string[])[1] : '',
      name: String(name),
      debit: Number(debit),
      credit: Number(credit),
    };
  });
}

/** The lines for the dates, journals and states that were chosen in a report's wizard. */
const chosenLines = (db: Database, { date_from, date_to, target_move, journal_ids }: Values): Line[] =>
  readLines(db, [
    ...(date_from ? [['move_id.date', '>=', date_from]] : []),
    ['move_id.date', '<=', date_to],
    ['move_id.journal_id', 'in', journal_ids],
    ...(target_move === 'posted' ? [['move_id.state', '=', 'posted']] : []),
  ]);

/** Groups the lines by account. `display` is the wizard's choice of accounts. */
function byAccount(db: Database, lines: Line[], display: unknown): [account: Row, lines: Line[]][] {
  // 'all' keeps accounts without lines, 'not_zero' those with a balance, and any other value those
  // with at least one line. An account with 50 in debit and 50 in credit is thus dropped by
  // 'not_zero' but kept by 'movement'.
  return db
    .model('account.account')
    .searchRead([], ['name', 'code'], { order: 'code' })
    .map((account): [Row, Line[]] => [account, lines.filter((line) => line.account.id === account.id)])
    .filter(([, own]) => display === 'all' || (display === 'not_zero' ? balanceOf(sumOf(own)) : own.length));
}

const periodOf = ({ date_from, date_to }: Values) => (date_from ? `Del ${date_from} al ${date_to}` : `Al ${date_to}`);

function generalLedger(db: Database, wizard: Values): Download {
  // Dates are compared as text, which is chronological while they start with the year. Lines with
  // equal keys keep the order in which they were read.
  const orderOf = ({ move, journal, partner }: Line) =>
    wizard['sortby'] === 'sort_date' ? String(move['date']) : `${journal} ${partner}`;
  const rows = byAccount(db, chosenLines(db, wizard), wizard['display_account']).flatMap(([account, lines]) => {
    // The running balance starts again for each account and depends on the sorted order: a debit
    // of 100 and then a credit of 30 show 100 and 70.
    let balance = 0;
    const sorted = lines.toSorted((a, b) => orderOf(a).localeCompare(orderOf(b)));
    return [
      [`${account['code']} ${account['name']}`],
      ...sorted.map((line): SheetRow => {
        const { move, journal, partner, name, debit, credit } = line;
        balance = cents(balance + balanceOf(line));
        return [String(move['date']), String(move['name']), journal, partner, name, debit, credit, balance];
      }),
    ];
  });
  const heads = ['Fecha', 'Asiento', 'Diario', 'Empresa', 'Concepto', 'Debe', 'Haber', 'Saldo'];
  const widths = [12, 20, 24, 32, 28, 14, 14, 14];
  const content = writeSheet('Libro mayor', widths, [['Libro mayor'], [periodOf(wizard)], heads, ...rows]);
  return { type: sheetType, content };
}

function trialBalance(db: Database, wizard: Values): Download {
  const lines = chosenLines(db, wizard);
  const write = (code: string, name: string, sums: Sums) => [code, name, sums.debit, sums.credit, balanceOf(sums)];
  const rows = byAccount(db, lines, wizard['display_account']).map(([{ code, name }, own]) =>
    write(String(code), String(name), sumOf(own)),
  );
  const heads = ['Cuenta', 'Nombre', 'Debe', 'Haber', 'Saldo'];
  // The total covers all chosen lines, including those of accounts that the wizard's choice hides,
  // so it can differ from the sum of the rows above it.
  const table = [['Balance de comprobación'], [periodOf(wizard)], heads, ...rows, write('', 'Total', sumOf(lines))];
  return { type: sheetType, content: writeSheet('Balance', [12, 30, 14, 14, 14], table) };
}

function statement(db: Database, wizard: Values): Download {
  const [id, title] = wizard['account_report_id'] as [number, string];
  const [report] = db.model('account.financial.report').read([id], ['accounts']);
  // A report lists the beginnings of account codes: '4' would include account '4100'.
  const isPart = ({ account }: Line) =>
    (report['accounts'] as string[]).some((code) => String(account['code']).startsWith(code));
  const lines = chosenLines(db, wizard).filter(isPart);
  // Income is booked as credit, so a profit and loss report changes the sign.
  const sign = wizard['type_balance'] === 'pyg' ? -1 : 1;
  // The sign affects only the balance. With 500 in credit, a 'pyg' report prints $500.00 and any
  // other -$500.00, while the optional debit and credit texts stay the same.
  const write = (text: string, sums: Sums, size?: number) => ({
    text: wizard['debit_credit'] ? `${text}  (debe ${dollars(sums.debit)}, haber ${dollars(sums.credit)})` : text,
    amount: dollars(balanceOf(sums) * sign),
    size,
  });
  const monthOf = ({ move }: Line) => String(move['date']).slice(0, 7);
  // Without the comparison, the single empty month matches every line, because each text starts
  // with ''. The report then has one part with an empty heading.
  const months = wizard['monthly_comparison'] ? [...new Set(lines.map(monthOf))].sort() : [''];
  const parts = months.flatMap((month) => {
    const own = lines.filter((line) => monthOf(line).startsWith(month));
    const accounts = byAccount(db, own, 'movement').map(([{ name }, its]) => write(String(name), sumOf(its)));
    return [{ text: month, size: 13 }, ...accounts, write('Total', sumOf(own), 13)];
  });
  const content = writePdf([
    { text: 'Vostrel Viajes', size: 20 },
    { text: title, size: 15 },
    { text: periodOf(wizard) },
    ...parts,
  ]);
  return { type: 'application/pdf', content };
}

const writers: Record<string, (db: Database, wizard: Values) => Download> = {
  'account.report.general.ledger': generalLedger,
  'account.balance.report': trialBalance,
  'accounting.report': statement,
};

/**
 * The name in the address must equal the stored one. An unknown id fails the same comparison, so
 * both cases give the same error before any wizard is read.
 */
function getReport(call: RouteCall): Download {
  const { db, path } = call;
  checkRights(call, db.model('base.file.report'), 'read');
  const [file] = db.model('base.file.report').read([Number(path['id'])]);
  if (file?.['filename'] !== path['filename']) throw new OdooFault('', 'missing_error');
  const model = String(file['wizard']);
  const [wizard] = db.model(model).read([file['wizard_id'] as number]);
  return writers[model](db, wizard);
}

function printEntry(call: RouteCall): Download {
  const { db, path } = call;
  const moves = db.model('account.move');
  checkRights(call, moves, 'read');
  const [move] = moves.read([Number(path['id'])], ['name', 'date', 'journal_id', 'partner_id', 'ref']);
  if (!move) throw new OdooFault('', 'missing_error');
  const lines = readLines(db, [['move_id', '=', move.id]]);
  // Lists the lines with an amount on one side of the entry. The total may sum all lines, as the
  // omitted ones add zero.
  const side = (title: string, key: keyof Sums) => [
    { text: title, size: 13 },
    ...lines.flatMap((line) => {
      const { account, name } = line;
      return line[key] ? [{ text: `${account['code']} ${account['name']}: ${name}`, amount: dollars(line[key]) }] : [];
    }),
    { text: 'Total', amount: dollars(sumOf(lines)[key]) },
  ];
  const content = writePdf([
    { text: 'Vostrel Viajes', size: 20 },
    { text: `Asiento ${move['name']}`, size: 15 },
    { text: `${(move['journal_id'] as string[])[1]} · ${move['date']}` },
    { text: `${(move['partner_id'] as string[])[1]}${move['ref'] ? ` · ${move['ref']}` : ''}` },
    ...side('Debe', 'debit'),
    ...side('Haber', 'credit'),
  ]);
  return { type: 'application/pdf', content };
}

/** Downloads for accountants. */
export function reportRoutes(routes: Routes): void {
  routes.get('/web/content/base.file.report/:id/file/:filename', getReport);
  routes.get('/report/pdf/multi_l10n_base.multi_account_move_report/:id', printEntry);
}
