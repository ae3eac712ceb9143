/** The `operateType` of a monster or NPC packs several settings into its decimal digits. Index 0 is the last digit. */
export function getOperateDigit(operateType: number, index: number) {
  return Math.floor(operateType / 10 ** index) % 10
}
