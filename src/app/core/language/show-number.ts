/** Odoo calculates with binary fractions, so it may send 483.84 as 483.84000000000003. */
export const showNumber = (value: number): string => String(Number(value.toPrecision(14)));
