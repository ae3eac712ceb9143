/** A number as hexadecimal digits, as `bytes` reads them. */
const hex = (value: number, digits: number) =>
  BigInt.asUintN(digits * 4, BigInt(value))
    .toString(16)
    .padStart(digits, '0')

/** Numbers of 64, 32 and 16 bits for the literals that `bytes` reads. */
export const hex64 = (value: number) => ` ${hex(value, 16)} `
export const hex32 = (value: number) => ` ${hex(value, 8)} `
export const hex16 = (value: number) => ` ${hex(value, 4)} `
