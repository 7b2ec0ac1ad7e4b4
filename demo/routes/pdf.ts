interface PdfLine {
  text: string;
  /** Printed at the right end of the line. */
  amount?: string;
  size?: number;
}

const WIDTH = 595;
const HEIGHT = 842;
const MARGIN = 56;

/** Writes a PDF string. The standard fonts use one byte for each character. */
const quote = (text: string) => `(${text.replace(/[\\()]/g, '\\$&').replaceAll('–', '\x96')})`;

/** The width of an amount: all digits are equally wide, points and commas half as wide. */
const widthOf = (amount: string, size: number) =>
  [...amount].reduce((width, sign) => width + (/[.,]/.test(sign) ? 0.278 : 0.556) * size, 0);

/** Writes lines of text as a PDF file. */
export function writePdf(lines: PdfLine[]): Buffer {
  const pages: string[][] = [];
  let y = 0;
  const put = (x: number, size: number, text: string) =>
    pages.at(-1)!.push(`BT /F1 ${size} Tf ${x.toFixed(1)} ${y} Td ${quote(text)} Tj ET`);
  for (const { text, amount, size = 11 } of lines) {
    y -= Math.round(size * 1.7);
    if (y < MARGIN) {
      pages.push([]);
      y = HEIGHT - MARGIN - Math.round(size * 1.7);
    }
    put(MARGIN, size, text);
    if (amount) put(WIDTH - MARGIN - widthOf(amount, size), size, amount);
  }
  // After three shared objects, each page has one object for itself and one for its content.
  const contents = pages.flatMap((page, index) => {
    const content = page.join('\n');
    return [
      `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${WIDTH} ${HEIGHT}] /Contents ${index * 2 + 5} 0 R /Resources << /Font << /F1 3 0 R >> >> >>`,
      `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    ];
  });
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${pages.map((_, index) => `${index * 2 + 4} 0 R`).join(' ')}] /Count ${pages.length} >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
    ...contents,
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  const trailer = `trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`;
  return Buffer.from(file + table + trailer, 'latin1');
}
