/** Replaces the rows of players who have a new one. All other rows stay. */
export function mergeRows<Row extends { userId: number }>(rows: readonly Row[], newRows: readonly Row[]) {
  const rowByPlayer = new Map([...rows, ...newRows].map(row => [row.userId, row]))
  return [...rowByPlayer.values()]
}
