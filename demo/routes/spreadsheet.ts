/*
 * Builds an XLSX workbook with one sheet in memory. `writeSheet` turns each row into XML, puts the
 * sheet beside the fixed parts that a workbook needs, and hands them to `pack`, which compresses
 * them into a ZIP archive. The parts refer to each other by path, relationship id and style
 * position, so a change to one of these must be made at both ends.
 */
import { crc32, deflateRawSync } from 'node:zlib';

export type SheetRow = (string | number)[];

/**
 * Drops control characters that XML 1.0 forbids, but keeps tabs and line breaks. Markup signs
 * become numeric references: `a<b` gives `a&#60;b`.
 */
const escape = (text: string) =>
  text.replace(/[\0-\x08\x0b\x0c\x0e-\x1f]/g, '').replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);

const spreadsheet = 'http://schemas.openxmlformats.org/spreadsheetml/2006/main';
const relations = 'http://schemas.openxmlformats.org/officeDocument/2006/relationships';
const packaged = 'http://schemas.openxmlformats.org/package/2006';
const officeType = 'application/vnd.openxmlformats-officedocument.spreadsheetml';
export const sheetType = `${officeType}.sheet`;

const related = (...links: [id: string, type: string, target: string][]) =>
  `<Relationships xmlns="${packaged}/relationships">${links
    .map(([id, type, target]) => `<Relationship Id="${id}" Type="${relations}/${type}" Target="${target}"/>`)
    .join('')}</Relationships>`;

/** Formats numbers as amounts, and a row without numbers as a heading. */
function writeRow(cells: SheetRow): string {
  // The `s` values are positions in `cellXfs` of `styles.xml`, counted from 0: 1 is the amount
  // format and 2 the bold font.
  const style = cells.every((cell) => typeof cell === 'string') ? ' s="2"' : '';
  // Cells carry no reference such as B2, so their order gives the column, and an empty text still
  // needs its cell.
  const write = (cell: string | number) =>
    typeof cell === 'number'
      ? `<c s="1"><v>${cell}</v></c>`
      : `<c t="inlineStr"${style}><is><t xml:space="preserve">${escape(cell)}</t></is></c>`;
  return `<row>${cells.map(write).join('')}</row>`;
}

/** Writes a table as an XLSX file. */
export function writeSheet(title: string, widths: number[], rows: SheetRow[]): Buffer {
  const columns = widths.map((width, at) => `<col min="${at + 1}" max="${at + 1}" width="${width}" customWidth="1"/>`);
  const parts = {
    '[Content_Types].xml': `<Types xmlns="${packaged}/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Override PartName="/xl/workbook.xml" ContentType="${officeType}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${officeType}.worksheet+xml"/><Override PartName="/xl/styles.xml" ContentType="${officeType}.styles+xml"/></Types>`,
    '_rels/.rels': related(['book', 'officeDocument', 'xl/workbook.xml']),
    'xl/workbook.xml': `<workbook xmlns="${spreadsheet}" xmlns:r="${relations}"><sheets><sheet name="${escape(title)}" sheetId="1" r:id="sheet"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels': related(
      ['sheet', 'worksheet', 'worksheets/sheet1.xml'],
      ['styles', 'styles', 'styles.xml'],
    ),
    'xl/styles.xml': `<styleSheet xmlns="${spreadsheet}"><fonts count="2"><font><sz val="11"/><name val="Calibri"/></font><font><b/><sz val="11"/><name val="Calibri"/></font></fonts><fills count="1"><fill><patternFill patternType="none"/></fill></fills><borders count="1"><border/></borders><cellStyleXfs count="1"><xf/></cellStyleXfs><cellXfs count="3"><xf/><xf numFmtId="4" applyNumberFormat="1"/><xf fontId="1" applyFont="1"/></cellXfs><cellStyles count="1"><cellStyle name="Normal" xfId="0" builtinId="0"/></cellStyles></styleSheet>`,
    'xl/worksheets/sheet1.xml': `<worksheet xmlns="${spreadsheet}"><cols>${columns.join('')}</cols><sheetData>${rows.map(writeRow).join('')}</sheetData></worksheet>`,
  };
  return pack(Object.entries(parts).map(([name, text]) => [name, `<?xml version="1.0" encoding="UTF-8"?>${text}`]));
}

const shorts = (...values: number[]) => Buffer.from(Uint16Array.from(values).buffer);
const longs = (...values: number[]) => Buffer.from(Uint32Array.from(values).buffer);

/** Packs files into a ZIP archive. */
function pack(files: [name: string, text: string][]): Buffer {
  const entries: Buffer[] = [];
  const index: Buffer[] = [];
  let place = 0;
  for (const [name, text] of files) {
    const content = deflateRawSync(text);
    // Version, flags, compression method (deflate), time and date (midnight on 1 January 1980).
    const head = shorts(20, 0, 8, 0, 33);
    // The checksum and the last size describe the uncompressed bytes. `Buffer.byteLength` matters
    // because `ñ` is one character but two bytes in UTF-8.
    const sizes = longs(crc32(text), content.length, Buffer.byteLength(text));
    // Both headers of a file contain these same bytes. `name.length` serves as a byte count
    // because the names are plain ASCII.
    const facts = Buffer.concat([head, sizes, shorts(name.length, 0)]);
    const entry = Buffer.concat([longs(0x04034b50), facts, Buffer.from(name), content]);
    // `place` is still the offset where this file's entry starts, so this must come before the
    // addition below. If the first entry takes 300 bytes, the index records 0 for it and 300 for
    // the second.
    index.push(longs(0x02014b50), shorts(20), facts, shorts(0, 0, 0), longs(0, place), Buffer.from(name));
    entries.push(entry);
    place += entry.length;
  }
  const size = index.reduce((sum, { length }) => sum + length, 0);
  // After the loop `place` is the length of all entries, which is where the index starts.
  const end = [longs(0x06054b50), shorts(0, 0, files.length, files.length), longs(size, place), shorts(0)];
  return Buffer.concat([...entries, ...index, ...end]);
}
