/** Numbers as `bytes` reads them, in the width that their name says. */
const hex = (value: number, digits: number) =>
  BigInt.asUintN(digits * 4, BigInt(value))
    .toString(16)
    .padStart(digits, '0')

export const n64 = (value: number) => ` ${hex(value, 16)} `
export const n32 = (value: number) => ` ${hex(value, 8)} `
export const n16 = (value: number) => ` ${hex(value, 4)} `
