import { sendTitles, updateAndSendStrength } from './growth'
import type { Role } from './Role'
import { findTitleRow } from './rows'
import { updateStrength } from './strength'

/**
 * Grants a title for the time in its row. A role that has the title already gets the full time again, unless it is
 * permanent.
 */
export function grantTitle(role: Role, titleId: number) {
  const row = findTitleRow(titleId)
  const { world, titles } = role
  if (!row || titles.get(titleId) === 0) return
  const isNew = !titles.has(titleId)
  titles.set(titleId, row.time > 0 ? world.clock.seconds + row.time : 0)
  const player = world.findPlayer(role.id)
  if (!player) return updateStrength(role)
  sendTitles(player)
  updateAndSendStrength(player)
  if (isNew) player.tip(`获得称号：${row.name}`)
}
