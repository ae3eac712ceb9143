/** What can be done with a figure stands in the decimal digits of one number, counted from the ones. */
export function getOperateDigit(operateType: number, index: number) {
  return Math.floor(operateType / 10 ** index) % 10
}
